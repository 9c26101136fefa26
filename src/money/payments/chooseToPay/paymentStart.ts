import type { Action } from '@/network/wire/action';
import type {
  ChooseToPayRequestContext,
  SendMoneyInitParams,
  SendMoneyMode,
} from '@/network/wire/payment';
import { newId } from '@/platform/chance';
import { listOf } from '@/platform/json';
import { amountToSend } from '@/platform/text/amounts';
import { P2P_MCC } from '@/serverPages/pages/fetch/payeeRules';
import type { PayeeForRanking, Ranking } from '../accounts/ranking';
import type { Payer } from '../accounts/whoPays';

export interface PaymentDetails {
  /** Rupees; 0 while nothing is typed. */
  amount: number;
  payeeDetails?: PayeeForRanking | null;
  /** As the payment was started: an address, a number, or the text of a code. */
  paymentAddress: string;
  /** The order that the payment settles: each payment for these details carries it. */
  upiRequestId?: string;
}

export interface StartOptions {
  /** Pays at once. */
  sendMoney?: boolean;
  /** Has the user choose an account in any case, … */
  openChooseToPay?: boolean;
  /** … of which none is marked, … */
  noSelection?: boolean;
  /** … and none can pay. */
  submitDisabled?: boolean;
  /** "replace": what opens takes the place of the screen on top. */
  navigationMode?: 'replace';
  upiRequestId?: string;
  /** Who pays, unless it is the `payer` that the card shows. */
  selectedBankAccountId?: string;
  /** Anything else travels with the payment. */
  [option: string]: unknown;
}

/** All that a payment starts from. */
export interface PaymentBasis {
  details: PaymentDetails;
  /** None until the accounts have been ranked. */
  ranking?: Ranking;
  payer?: Payer;
  /** The preselection has moved since the user first saw one. */
  hasPreselectionChanged: boolean;
}

/** The payment starts, the user may change the account that would pay, or has to choose one. */
export type PaymentStart = 'PAY' | 'CHANGE_ACCOUNT' | 'CHOOSE_ACCOUNT';

/** Only the wallet pays unasked after the preselection has moved. */
export function decidePaymentStart(
  { sendMoney, openChooseToPay }: StartOptions,
  { payer, hasPreselectionChanged, ranking }: Omit<PaymentBasis, 'details'>,
): PaymentStart {
  if (sendMoney || (payer?.kind === 'WALLET' && !openChooseToPay)) {
    return 'PAY';
  }
  if (openChooseToPay || hasPreselectionChanged) {
    return 'CHANGE_ACCOUNT';
  }
  return ranking?.confirmBtnAction === 'SEND_MONEY' ? 'PAY' : 'CHOOSE_ACCOUNT';
}

/** Starts the payment. */
export function sendMoneyAction(
  { details, ranking, payer }: PaymentBasis,
  note: string,
  mode: SendMoneyMode,
  options: StartOptions,
): Action {
  const { amount, payeeDetails, paymentAddress, upiRequestId } = details;
  const isByNumber = mode === 'CONTACT' || mode === 'MOBILE_NUMBER';
  const params: SendMoneyInitParams = {
    paymentAddress,
    selectedBankAccountId: payer?.id,
    amount: amountToSend(amount),
    note,
    mode,
    allowsCcPayment: ranking?.allowsCcPayment ?? false,
    payeeMCC: payeeDetails?.mcc,
    payeeContactNumber: isByNumber ? paymentAddress : undefined,
    upiRequestId,
    ...given(options),
  };
  const isCredit = ranking?.preselectedItem?.bankAccountType === 'CREDIT';
  return {
    type: 'KVUPI__SEND_MONEY_INIT_V2',
    loginType: 'LOGIN_NOT_REQUIRED',
    params: given(params),
    tracking: { ck: 'ConfirmClicked', cv: isCredit ? 'Credit Account' : 'Saving Account' },
  };
}

/** Opens the sheet in which the user chooses the account that pays. */
export function chooseToPayAction(
  { details, ranking }: PaymentBasis,
  note: string,
  mode: SendMoneyMode,
  { upiRequestId, noSelection, navigationMode, submitDisabled = false }: StartOptions,
): Action {
  const isHeld = submitDisabled && !noSelection;
  const requestContext = {
    ...chooseToPayRequestContext(details),
    note,
    mode,
    ...given({ upiRequestId }),
    // The sheet comes back by this record after a PIN has been set or an account linked.
    ...(isHeld && { submitDisabled }),
  };
  return {
    type: 'NAVIGATION',
    url: '/txn/client/chooseToPay',
    screenType: 'BottomSheet',
    loginType: 'LOGIN_NOT_REQUIRED',
    params: {
      requestContext,
      screenParams: {
        initialAccountsList: ranking?.sortedAccountsList ?? [],
        initialSelectedAccount: noSelection ? undefined : ranking?.preselectedItem,
        submitDisabled: isHeld,
        disableInitialSelection: noSelection,
      },
      mode: navigationMode,
    },
    tracking: {
      pgid: 'kvtra-dynam-1t003',
      pgiid: newId(),
      loginStatus: 'login:orbana',
      pn: 'SelectPaymentMethod',
    },
  };
}

export function chooseToPayRequestContext({
  amount,
  payeeDetails,
  paymentAddress,
  upiRequestId,
}: PaymentDetails): ChooseToPayRequestContext {
  return given({
    type: 'AGGREGATE_CTA',
    amount,
    mcc: payeeDetails?.mcc || P2P_MCC,
    paymentMethodFilters: listOf(payeeDetails?.paymentMethodFilters),
    paymentAddress,
    vpa: payeeDetails?.vpa,
    upiRequestId,
  });
}

/** The fields that have a value: one that a caller leaves open takes nothing away. */
function given<Fields extends object>(fields: Fields): Fields {
  return Object.fromEntries(
    Object.entries(fields).filter(([, value]) => value !== undefined),
  ) as Fields;
}
