import type { BankStatusType, DataSyncResponse } from '@/network/wire/dataSync';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { SendMoneyMode, SendMoneyRequestContext } from '@/network/wire/payment';
import { PayeeDetailsDataStore } from '@/people/payees/PayeeDetailsDataStore';
import type { PayeeStaticDetails } from '@/people/payees/PayeeStaticDetails';
import { isSameData } from '@/platform/json';
import type { PayeeForRanking } from '../accounts/ranking';
import { isSamePayee, isSamePayment, type StartedPayment } from '../StartedPaymentSlice';
import type { PayeeOnPage } from './amountPage';
import { fetchQrParsedDataBasedOnMode, isPayable } from './payeeByMode';

/** The payment for which a page asks an amount. */
export interface PaymentOnPage {
  /** Another number for each payment: what was typed or learnt for one counts for no other. */
  key: number;
  context: SendMoneyRequestContext;
  /** As the context names them. */
  payee: PayeeOnPage;
  /** What the declined payment was started with. It fills the fields that are empty. */
  entered?: Pick<StartedPayment, 'amount' | 'note'>;
}

/**
 * The payment that the route asks for now; the one that it asked for before while that is the same.
 * Who returns after a declined payment names little more than its payee. The rest is known from the
 * payment that was started last, or else from the page that is still open for this payee.
 */
export function paymentOnRoute(
  { requestContext, requestParams }: Partial<PageRouteParams>,
  before?: PaymentOnPage,
  started?: StartedPayment,
): PaymentOnPage {
  const asked = (requestContext ?? requestParams?.requestContext ?? {}) as SendMoneyRequestContext;
  const isDeclined = isAfterDecline(requestParams);
  const declined =
    isDeclined && started && isSamePayee(started.context, asked) ? started : undefined;
  const isReturn =
    before !== undefined &&
    isDeclined &&
    (declined
      ? isSamePayment(before.context, declined.context)
      : isSamePayee(before.context, asked));
  const known = isReturn ? before.context : declined?.context;
  const context = known ? { ...known, ...withoutGaps(asked) } : asked;
  // An open page keeps what its fields hold; one that was built anew meanwhile has lost it.
  const entered = declined ?? (isReturn ? before.entered : undefined);
  if (before && isSameData(context, before.context)) {
    return entered ? { ...before, entered } : before;
  }
  return {
    key: isReturn ? before.key : (before?.key ?? 0) + 1,
    context,
    payee: fetchQrParsedDataBasedOnMode(context),
    entered,
  };
}

/**
 * A bill that comes back declined without its order. Paying it again would take the money and leave
 * the order open.
 */
export const hasLostOrder = (
  { mode, upiRequestId }: SendMoneyRequestContext,
  params: PageRouteParams['requestParams'],
): boolean => mode === 'BILLS' && !upiRequestId && isAfterDecline(params);

const isAfterDecline = (params: PageRouteParams['requestParams']) =>
  Boolean(params?.failedTxnResponseContext || params?.focusAmountField);

const withoutGaps = (context: SendMoneyRequestContext): SendMoneyRequestContext =>
  Object.fromEntries(Object.entries(context).filter(([, value]) => value != null));

/** What the server tells of a payee. */
export type PayeeAnswer = DataSyncResponse<
  'KVUPI__PAYEE_DETAILS_STATIC' | 'KVUPI__PAYEE_DETAILS_DYNAMIC'
>;

/** The answer that counts: a later one that nothing has changed need carry no data. */
export function newestAnswer<Answer extends PayeeAnswer>(
  before: Answer | undefined,
  answer: Answer | undefined,
): Answer | undefined {
  return answer?.dataSyncStatus && (answer.hasDataChanged || !before) ? answer : before;
}

/** What the page goes by. All but the payee as given may still come, in any order. */
export interface PayeeKnowledge {
  /** As the payment names them. */
  payee: PayeeOnPage;
  mode?: SendMoneyMode;
  /** Their kind of business takes no credit cards, so that the server is asked each time. */
  isRisky: boolean;
  /** What the phone has kept. */
  cached?: PayeeStaticDetails;
  answer?: DataSyncResponse<'KVUPI__PAYEE_DETAILS_STATIC'>;
}

export interface ShownPayee {
  payee: PayeeOnPage;
  /** By whom the paying account is chosen. */
  details: PayeeForRanking | null;
  /** Enough is known to pay them. */
  isReady: boolean;
}

/** Whom the page shows, by all that is known of them at the moment. */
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

/** The server's word counts first; what it doesn't know stays as it was given. */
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

/** How the payee's bank fared when the phone last heard of it. */
export interface BankRecord {
  bankStatus: BankStatusType;
  /** It may still be gone by without the server. */
  isFresh: boolean;
}

/** How the payee's bank fares, by what the phone has kept and what the server says now. */
export function bankOfPayee(
  cached: BankRecord | undefined,
  answer?: DataSyncResponse<'KVUPI__PAYEE_DETAILS_DYNAMIC'>,
): BankStatusType | undefined {
  if (answer?.hasDataChanged) {
    return answer.bankStatus;
  }
  return answer || cached?.isFresh ? cached?.bankStatus : undefined;
}
