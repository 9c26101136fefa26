import type { Action } from '@/network/wire/action';
import type {
  ChooseToPayRequestContext,
  SendMoneyInitParams,
  SendMoneyMode,
} from '@/network/wire/payment';
import { newId } from '@/platform/chance';
import { listOf } from '@/platform/json';
import { P2P_MCC } from '@/platform/remoteConfig/merchantCategory';
import { amountToSend } from '@/platform/text/amounts';
import type { PayeeForRanking, Ranking } from '../accounts/ranking';
import type { Payer } from '../accounts/whoPays';

export interface PaymentDetails {
  /** In rupees, or 0 while no amount is typed. */
  amount: number;
  payeeDetails?: PayeeForRanking | null;
  /** A UPI address, a mobile number or the text of a scanned code, as the app got it. */
  paymentAddress: string;
  /** The order that the payment settles. Every attempt to pay carries it. */
  upiRequestId?: string;
}

export interface StartOptions {
  /** Pays at once, without asking for an account. */
  sendMoney?: boolean;
  /** Opens the choice of an account in any case. */
  openChooseToPay?: boolean;
  /** Selects no account in that choice. */
  noSelection?: boolean;
  /** Disables "Pay" in that choice, unless `noSelection` is set. */
  submitDisabled?: boolean;
  /** The new screen replaces the one on top. */
  navigationMode?: 'replace';
  upiRequestId?: string;
  /** The account that pays. If missing, the `payer` on the card above "Pay" does. */
  selectedBankAccountId?: string;
  /** Any other option is sent to the server with the payment. */
  [option: string]: unknown;
}

/** Everything that is needed to start a payment. */
export interface PaymentBasis {
  details: PaymentDetails;
  /** Missing until the accounts have been ranked. */
  ranking?: Ranking;
  payer?: Payer;
  /**
   * Whether the preselected account, or the status of its bank, has ever changed on this screen.
   */
  hasPreselectionChanged: boolean;
}

/** Start the payment, let the user change the preselected account, or have the user choose one. */
export type StartStep = 'PAY' | 'CHANGE_ACCOUNT' | 'CHOOSE_ACCOUNT';

/** Once the preselection has changed, only the wallet pays without asking the user. */
export function decidePaymentStart(
  { sendMoney, openChooseToPay }: StartOptions,
  { payer, hasPreselectionChanged, ranking }: Omit<PaymentBasis, 'details'>,
): StartStep {
  if (sendMoney || (payer?.kind === 'WALLET' && !openChooseToPay)) {
    return 'PAY';
  }
  if (openChooseToPay || hasPreselectionChanged) {
    return 'CHANGE_ACCOUNT';
  }
  return ranking?.confirmBtnAction === 'SEND_MONEY' ? 'PAY' : 'CHOOSE_ACCOUNT';
}

/** The action that starts the payment. */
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
    shownPayee: isByNumber ? { vpa: payeeDetails?.vpa } : undefined,
    upiRequestId,
    ...withoutUndefined(options),
  };
  const isCredit = ranking?.preselectedItem?.bankAccountType === 'CREDIT';
  return {
    type: 'KVUPI__SEND_MONEY_INIT_V2',
    loginType: 'LOGIN_NOT_REQUIRED',
    params: withoutUndefined(params),
    tracking: { ck: 'ConfirmClicked', cv: isCredit ? 'Credit Account' : 'Saving Account' },
  };
}

/** The action that opens the sheet in which the user chooses an account. */
export function chooseToPayAction(
  { details, ranking }: PaymentBasis,
  note: string,
  mode: SendMoneyMode,
  { upiRequestId, noSelection, navigationMode, submitDisabled = false }: StartOptions,
): Action {
  const isDisabled = submitDisabled && !noSelection;
  const requestContext = {
    ...chooseToPayRequestContext(details),
    note,
    mode,
    ...withoutUndefined({ upiRequestId }),
    // After a UPI PIN has been set or an account linked, the sheet opens again with this context.
    ...(isDisabled && { submitDisabled }),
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
        submitDisabled: isDisabled,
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
  return withoutUndefined({
    type: 'AGGREGATE_CTA',
    amount,
    mcc: payeeDetails?.mcc || P2P_MCC,
    paymentMethodFilters: listOf(payeeDetails?.paymentMethodFilters),
    paymentAddress,
    vpa: payeeDetails?.vpa,
    upiRequestId,
  });
}

/** Removes undefined fields, which would otherwise overwrite others when objects are merged. */
function withoutUndefined<Fields extends object>(fields: Fields): Fields {
  return Object.fromEntries(
    Object.entries(fields).filter(([, value]) => value !== undefined),
  ) as Fields;
}
