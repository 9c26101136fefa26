import type { ActionResponse } from '@/network/wire/answer';
import type { ActionSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { ACCOUNTS_PAGE } from '../pages/bankAccounts.ts';

/** Also tells where the app wants to return to, if anywhere. */
const telling = (text: string): ActionSource => ({
  answer: ({ params: { returnUrl } }) =>
    message(typeof returnUrl === 'string' ? `${text}, back to ${returnUrl}` : text),
});

function message(toastMessage: string): ActionResponse {
  return {
    actionSuccess: true,
    actionResponseContext: { type: 'TOAST_MESSAGE', toastMessage, toastType: 'SUCCESS' },
  };
}

const findBanksForLite: ActionSource = {
  // Long enough to see the loader.
  delay: 1000,
  answer: () => ({
    actionSuccess: true,
    actionResponseContext: { type: 'DEFAULT_ACTION_RESPONSE', action: navigate(ACCOUNTS_PAGE) },
  }),
};

/** What the app asks for beside the payments that have a page of their own. */
export const paymentRequests: readonly [string, ActionSource][] = [
  ['KVUPI__ACCEPT_COLLECT_REQUEST_PAY', telling('Request paid')],
  ['KVUPI__DECLINE_COLLECT_REQUEST', telling('Request declined')],
  ['KVUPI__BLOCK_USER', telling('User blocked')],
  ['KVUPI__UPI_LITE_MANUAL_REACTIVATION', telling('UPI Lite works again')],
  ['KVUPI__LITE_ELIGIBLE_BANKS_CHECK', findBanksForLite],
];
