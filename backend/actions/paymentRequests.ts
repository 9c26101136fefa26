import type { ActionSource } from '../answers/sources.ts';
import { openPage, showMessage } from '../builders/answer.ts';
import { ACCOUNTS_PAGE } from '../pages/bankAccounts.ts';

/** Also tells where the app wants to return to, if anywhere. */
const telling = (text: string): ActionSource => ({
  answer: ({ params: { returnUrl } }) =>
    showMessage(typeof returnUrl === 'string' ? `${text}, back to ${returnUrl}` : text),
});

/** What the app asks for beside the payments that have a page of their own. */
export const paymentRequests: readonly [string, ActionSource][] = [
  ['KVUPI__ACCEPT_COLLECT_REQUEST_PAY', telling('Request paid')],
  ['KVUPI__DECLINE_COLLECT_REQUEST', telling('Request declined')],
  ['KVUPI__BLOCK_USER', telling('User blocked')],
  ['KVUPI__UPI_LITE_MANUAL_REACTIVATION', telling('UPI Lite works again')],
  // Long enough to see the loader.
  ['KVUPI__LITE_ELIGIBLE_BANKS_CHECK', { delay: 1000, answer: () => openPage(ACCOUNTS_PAGE) }],
];
