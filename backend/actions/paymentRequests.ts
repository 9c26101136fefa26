import type { ActionSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { openPage, runAction, showMessage } from '../builders/answer.ts';
import { ACCOUNTS_PAGE } from '../pages/bankAccounts.ts';
import { REQUESTS_PAGE } from '../pages/moneyRequests.ts';

/** Also tells where the app wants to return to, if anywhere. */
const telling = (text: string): ActionSource => ({
  answer: ({ params: { returnUrl } }) =>
    showMessage(typeof returnUrl === 'string' ? `${text}, back to ${returnUrl}` : text),
});

/** Pages of the app's bottom tabs. */
const tabs: ReadonlySet<string> = new Set([
  '/homepage',
  '/cards/home',
  '/deposit/home',
  '/kv_rewards/cashback',
  '/txn/history_v3',
]);

/** A sheet that stayed open there would keep all later messages from opening one. */
const declineRequest: ActionSource = {
  answer: ({ state, user, params: { returnUrl } }) => {
    state.askedForMoney.delete(user);
    const action =
      typeof returnUrl === 'string' && returnUrl
        ? navigate(returnUrl, { params: tabs.has(returnUrl) ? { mode: 'clear' } : {} })
        : navigate(REQUESTS_PAGE, {
            screenType: 'BottomSheet',
            params: { refreshPage: 'HARD_REFRESH' },
          });
    return runAction(action);
  },
};

/** What the app asks for beside the payments that have a page of their own. */
export const paymentRequests: readonly [string, ActionSource][] = [
  ['KVUPI__ACCEPT_COLLECT_REQUEST_PAY', telling('Request paid')],
  ['KVUPI__DECLINE_COLLECT_REQUEST', declineRequest],
  ['KVUPI__BLOCK_USER', telling('User blocked')],
  ['KVUPI__UPI_LITE_MANUAL_REACTIVATION', telling('UPI Lite works again')],
  // Long enough to see the loader.
  ['KVUPI__LITE_ELIGIBLE_BANKS_CHECK', { delay: 1000, answer: () => openPage(ACCOUNTS_PAGE) }],
];
