import type { ActionSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { runAction, showMessage } from '../builders/answer.ts';
import { payeeAt } from '../dataSync/payees.ts';
import { placeOrder } from '../orders/orders.ts';
import { REQUESTS_PAGE } from '../pages/moneyRequests.ts';
import type { User } from '../session/users.ts';

/** The message names the page to which the app wants to return, if the app has sent one. */
const blockUser: ActionSource = {
  answer: ({ params: { returnUrl } }) =>
    showMessage(
      typeof returnUrl === 'string' ? `User blocked, back to ${returnUrl}` : 'User blocked',
    ),
};

/** The pages of the app's bottom tabs. */
const tabs: ReadonlySet<string> = new Set([
  '/homepage',
  '/cards/home',
  '/deposit/home',
  '/kv_rewards/cashback',
  '/txn/history_v3',
]);

/** Opens the payment of a money request. The request disappears once its money has arrived. */
const payRequest: ActionSource = {
  answer: ({ state, user, params: { requestId } }) => {
    const { moneyRequests } = user.records;
    const request = moneyRequests.find(({ id }) => id === requestId);
    return request
      ? runAction(
          placeOrder(state, user, {
            payee: payeeAt(state, user.records, request.from.vpa),
            amount: request.amount,
            description: request.note,
            isDue: () => user.records.moneyRequests.includes(request),
            whenPaid: () => forgetRequest(user, request.id),
          }),
        )
      : showMessage('This request has been answered already', false);
  },
};

/**
 * Leads back to the page that showed the request, which closes the sheet over it. An open sheet
 * would keep later requests from opening theirs.
 */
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

/** The actions of the sheets and pages on which other people ask the user for money. */
export const moneyRequestActions: readonly [string, ActionSource][] = [
  ['KVUPI__ACCEPT_COLLECT_REQUEST_PAY', payRequest],
  ['KVUPI__DECLINE_COLLECT_REQUEST', declineRequest],
  ['KVUPI__BLOCK_USER', blockUser],
];
