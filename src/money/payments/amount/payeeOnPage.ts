import type { BankStatusType, DataSyncResponse } from '@/network/wire/dataSync';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { SendMoneyMode, SendMoneyRequestContext } from '@/network/wire/payment';
import { PayeeDetailsDataStore } from '@/people/payees/PayeeDetailsDataStore';
import type { PayeeStaticDetails } from '@/people/payees/PayeeStaticDetails';
import type { PayeeForRanking } from '../accounts/ranking';
import { startedIn, type StartedPayment } from '../startedPayment';
import type { PayeeOnPage } from './amountPage';
import { fetchQrParsedDataBasedOnMode, isPayable } from './payeeByMode';

/** The payment whose amount the page asks for. */
export interface PaymentOnPage {
  context: SendMoneyRequestContext;
  /** The payee as `context` names them. */
  payee: PayeeOnPage;
  /** The amount and note of the payment that wasn't made. They fill the fields that are empty. */
  entered?: Pick<StartedPayment, 'amount' | 'note'>;
}

/**
 * Returns the payment for the parameters of the route. After a decline, the server names little
 * more than the payee. The rest then comes from the payment that was started.
 */
export function paymentOnRoute(params: Partial<PageRouteParams>): PaymentOnPage {
  const { requestContext, requestParams } = params;
  const asked = (requestContext ?? requestParams?.requestContext ?? {}) as SendMoneyRequestContext;
  const entered = startedIn(params);
  const context = entered ? { ...entered.context, ...withoutGaps(asked) } : asked;
  return { context, payee: fetchQrParsedDataBasedOnMode(context), entered };
}

/**
 * Whether this is a declined bill whose order the app no longer knows. Paying it again would take
 * the money and leave the order open.
 */
export const hasLostOrder = (
  { mode, upiRequestId }: SendMoneyRequestContext,
  params: PageRouteParams['requestParams'],
): boolean => mode === 'BILLS' && !upiRequestId && isAfterDecline(params);

const isAfterDecline = (params: PageRouteParams['requestParams']) =>
  Boolean(params?.failedTxnResponseContext || params?.focusAmountField);

const withoutGaps = (context: SendMoneyRequestContext): SendMoneyRequestContext =>
  Object.fromEntries(Object.entries(context).filter(([, value]) => value != null));

/** The server's answers about a payee. */
export type DetailsAnswer = DataSyncResponse<'KVUPI__PAYEE_DETAILS_STATIC'>;
export type BankAnswer = DataSyncResponse<'KVUPI__PAYEE_DETAILS_DYNAMIC'>;

/**
 * The answer to use. An answer without changes may lack data, so it never replaces an earlier one.
 */
export function newestAnswer<Answer extends DetailsAnswer | BankAnswer>(
  before: Answer | undefined,
  answer: Answer | undefined,
): Answer | undefined {
  return answer?.dataSyncStatus && (answer.hasDataChanged || !before) ? answer : before;
}

/** Everything that is known about the payee. The optional fields may arrive later, in any order. */
export interface PayeeKnowledge {
  /** The payee as the payment names them. */
  payee: PayeeOnPage;
  mode?: SendMoneyMode;
  /**
   * Whether the payee's category takes no credit cards. The user can only pay such a payee once the
   * phone or the server has details about them.
   */
  isRisky: boolean;
  /** The details that the phone has stored. */
  cached?: PayeeStaticDetails;
  answer?: DetailsAnswer;
}

export interface ShownPayee {
  payee: PayeeOnPage;
  /** The details by which the user's accounts are ranked. */
  details: PayeeForRanking | null;
  /** Whether enough is known to pay them. */
  isReady: boolean;
}

/** Combines everything that is known about the payee at the moment. */
export function payeeOnPage({ payee, mode, isRisky, cached, answer }: PayeeKnowledge): ShownPayee {
  if (!isPayable(payee, mode)) {
    return { payee: {}, details: null, isReady: false };
  }
  const isNews = answer?.hasDataChanged === true;
  const news = isNews
    ? PayeeDetailsDataStore.getTransformedDataForStaticDataSyncResponse(answer)
    : undefined;
  const record = news ?? cached;
  return {
    payee: record ? withRecord(payee, record, mode) : payee,
    details: isNews && !news ? null : (record ?? payee),
    isReady: Boolean(answer || cached || !isRisky),
  };
}

/** Details from the record win. Those that it lacks stay as the payment names them. */
function withRecord(
  payee: PayeeOnPage,
  { vpa, mcc, name, merchantVerified }: PayeeStaticDetails,
  mode?: SendMoneyMode,
): PayeeOnPage {
  return {
    ...payee,
    vpa: vpa || payee.vpa,
    mcc: mcc || payee.mcc,
    name: (mode !== 'BILLS' && name) || payee.name,
    merchantVerified,
  };
}

/** The stored status of the payee's bank. */
export interface BankRecord {
  bankStatus: BankStatusType;
  /** Whether the status may be used without asking the server. */
  isFresh: boolean;
}

/** The status of the payee's bank, from the stored record and the server's answer. */
export function bankOfPayee(
  cached: BankRecord | undefined,
  answer?: BankAnswer,
): BankStatusType | undefined {
  if (answer?.hasDataChanged) {
    return answer.bankStatus;
  }
  return answer || cached?.isFresh ? cached?.bankStatus : undefined;
}
