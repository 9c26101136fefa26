import type { Action } from '@/network/wire/action';
import type { ChooseToPayRequestContext, FailedTxnResponseContext } from '@/network/wire/payment';
import { TrackingConstants, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';
import type { TriggerAction, TriggerWithBankAccount } from './useChooseToPay';

/** Opens the choice of an account for the same payment again, after the accounts have changed. */
export function getRedirectActionForChooseToPay(context: ChooseToPayRequestContext): Action {
  return openSheet('/txn/client/chooseToPay', {
    requestContext: { ...context, shouldRefetchAccounts: true },
    ...(context.stackMode && { mode: 'replace' }),
  });
}

/** Has the user set a UPI PIN for the account, and then leads back to the choice of an account. */
export function buildUPIPinSetAction(
  bankAccountUniqueId: string,
  context: ChooseToPayRequestContext,
): Action {
  return {
    type: 'KVUPI__BANK_ACCOUNT_SET_PIN',
    loginType: 'LOGIN_NOT_REQUIRED',
    params: { bankAccountUniqueId, requestContext: returnToChoice(context) },
    tracking: { ck: TrackingConstants.SET_UPI_PIN_CLICKED },
  };
}

const SELECT_BANK_URL_SAVING = '/upi/onboard/select_bank_for_upi_linking?accountType=SAVINGS';

/** Has the user link another bank account, and then leads back to the choice of an account. */
export function getLinkBankAccountAction(context: ChooseToPayRequestContext): Action {
  const ck = TrackingConstants.LINK_UPI_ACCOUNT;
  return {
    type: 'NAVIGATION',
    url: SELECT_BANK_URL_SAVING,
    loginType: 'LOGIN_NOT_REQUIRED',
    params: { requestContext: returnToChoice(context) },
    tracking: {
      en: `${ck}_wd_it`,
      iid: `${WIDGET_NAME.BOTTOMSHEET_WIDGET}-${newId()}`,
      wn: WIDGET_NAME.BOTTOMSHEET_WIDGET,
      pn: 'ChooseToPay',
      ck,
      cv: '',
      isOpeFlow: 'true',
    },
  };
}

const returnToChoice = (context: ChooseToPayRequestContext) => ({
  type: 'KVUPI__SELECT_BANK_FOR_LINKING',
  redirectAction: getRedirectActionForChooseToPay(context),
});

/** The parameters of the sheet for a declined payment. */
export interface DeclinedPayment {
  failedTxnResponseContext: FailedTxnResponseContext;
  triggerAction: TriggerAction;
  triggerCLWithBankAccount: TriggerWithBankAccount;
  chooseToPayRequestContext: ChooseToPayRequestContext;
}

/** Opens the sheet that says why a payment was declined. */
export function getRedirectActionForBuisnessDecline(payment: DeclinedPayment): Action {
  return {
    ...openSheet('/client/BuisnessDecline', { requestContext: { ...payment } }),
    tracking: {},
  };
}

/** The payee whose payments the list shows. */
export interface P2PTxnListProps {
  payeeVpa?: string;
  payeeName?: string;
  payeeContactNumber?: string;
}

/** Opens the list of all payments between the user and one payee. */
export function getRedirectActionForP2PTxnList(props: P2PTxnListProps): Action {
  return {
    ...openSheet('/client/p2pTxnList', {
      p2pTxnBottomSheetProps: { ...props, shouldRefetchAccounts: true },
    }),
    tracking: {
      iid: newId(),
      pgid: 'kvtra-dynam-1t0112',
      wn: 'CLIENT_P2P_TXN_LIST',
      ck: 'HISTORY_BUTTON',
      pn: 'P2P_TRANSACTION_LIST',
    },
  };
}

const openSheet = (url: string, params: Action['params']): Action => ({
  type: 'NAVIGATION',
  url,
  screenType: 'BottomSheet',
  loginType: 'LOGIN_NOT_REQUIRED',
  params,
});
