import type { Action } from '@/network/wire/action';
import type { ChooseToPayRequestContext, FailedTxnResponseContext } from '@/network/wire/payment';
import type { TriggerAction, TriggerWithBankAccount } from './useChooseToPay';

/** What the sheet of a declined payment is opened with. */
export interface DeclinedPayment {
  failedTxnResponseContext: FailedTxnResponseContext;
  triggerAction: TriggerAction;
  triggerCLWithBankAccount: TriggerWithBankAccount;
  chooseToPayRequestContext: ChooseToPayRequestContext;
}

/** The sheet that says why a payment was declined. */
export function getRedirectActionForBuisnessDecline(payment: DeclinedPayment): Action {
  return {
    type: 'NAVIGATION',
    url: '/client/BuisnessDecline',
    screenType: 'BottomSheet',
    loginType: 'LOGIN_NOT_REQUIRED',
    tracking: {},
    params: { requestContext: { ...payment } },
  };
}
