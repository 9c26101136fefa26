import type { ActionSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { runAction, showMessage } from '../builders/answer.ts';
import { payeeAt } from '../dataSync/payees.ts';
import { payFor } from '../orders/orders.ts';
import { REQUESTS_PAGE } from '../pages/moneyRequests.ts';
import type { User } from '../session/users.ts';

/** The message also names the page to which the app wants to return, if there is one. */
const blockUser: ActionSource = {
  answer: ({ params: { returnUrl } }) =>
    showMessage(
      typeof returnUrl === 'string' ? `User blocked, back to ${returnUrl}` : 'User blocked',
    ),
};

/** Pages of the app's bottom tabs. */
const tabs: ReadonlySet<string> = new Set([
  '/homepage',
  '/cards/home',
  '/deposit/home',
  '/kv_rewards/cashback',
  '/txn/history_v3',
]);

/** Leads to the payment of a request. The request is gone once its money has arrived. */
const payRequest: ActionSource = {
  answer: ({ state, user, params: { requestId } }) => {
    const { moneyRequests } = user.records;
    const request = moneyRequests.find(({ id }) => id === requestId);
    return request
      ? runAction(
          payFor(state, user, {
            payee: payeeAt(request.from.vpa),
            amount: request.amount,
            description: request.note,
            isDue: () => user.records.moneyRequests.includes(request),
            whenPaid: () => forgetRequest(user, request.id),
          }),
        )
      : showMessage('This request has been answered already', false);
  },
};

/** A sheet that stayed open there would keep all later messages from opening one. */
const declineRequest: ActionSource = {
  answer: ({ user, params: { requestId, returnUrl, shownOn } }) => {
    forgetRequest(user, requestId);
    const url = returnUrl || shownOn;
    const action =
      typeof url === 'string'
        ? navigate(url, { params: tabs.has(url) ? { mode: 'clear' } : {} })
        : navigate(REQUESTS_PAGE, { params: { refreshPage: 'HARD_REFRESH' } });
    return runAction(action);
  },
};

function forgetRequest({ records }: User, requestId: unknown): void {
  records.moneyRequests = records.moneyRequests.filter(({ id }) => id !== requestId);
}

/** What the app asks for beside the payments that have a page of their own. */
export const paymentRequests: readonly [string, ActionSource][] = [
  ['KVUPI__ACCEPT_COLLECT_REQUEST_PAY', payRequest],
  ['KVUPI__DECLINE_COLLECT_REQUEST', declineRequest],
  ['KVUPI__BLOCK_USER', blockUser],
];
