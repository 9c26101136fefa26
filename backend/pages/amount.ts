import type { Action } from '@/network/wire/action';
import type { PageNudges } from '@/network/wire/page';
import type { SendMoneyMode, SendMoneyRequestContext } from '@/network/wire/payment';
import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { neverCached, page } from '../builders/page.ts';
import { sheetPage } from '../builders/sheet.ts';
import { visitPayee } from '../dataSync/bankFailure.ts';
import { payeeOf } from '../dataSync/payees.ts';
import { canReceive } from '../ledger/pay.ts';
import type { User } from '../session/users.ts';
import { ACCOUNTS_PAGE } from './bankAccounts.ts';
import { payButton } from './payButton.ts';

export const PAYEE_PAGE = '/txn/amt/v3';

const name = { pn: 'Amount', pgid: 'amount' };

/** Opens the page where the user types the amount for a payee. */
export function askAmount(
  mode: SendMoneyMode,
  paymentAddress?: string,
  terms?: SendMoneyRequestContext,
): Action {
  const requestContext: SendMoneyRequestContext = {
    type: 'KVUPI__SEND_MONEY',
    mode,
    paymentAddress,
    ...terms,
  };
  return navigate(PAYEE_PAGE, {
    screenType: 'AmountInputV2',
    params: { requestContext: { ...requestContext } },
  });
}

/**
 * The app draws this page itself, so it has no slots. The payee's data is in the same answer, among
 * the data that the app stores.
 */
export const payeePage: PageSource = {
  answer: ({ state, user, requestContext }) => {
    const { mode, paymentAddress = '' } = requestContext as SendMoneyRequestContext;
    const payee = payeeOf(state, user.records, mode, paymentAddress);
    visitPayee(user.records, payee);
    // Users without a bank account need no sheet: the app's own page offers to link one.
    const pageNudges = !user.isUPISessionActive
      ? notReady(user)
      : payee && canReceive(state, payee)
        ? undefined
        : notOnUPI;
    return page(name, [], { ...neverCached, pageNudges });
  },
};

/** A sheet for users who can’t pay yet. Its button leads to the step that is missing. */
export const notReady = (user: User): PageNudges => ({
  BOTTOMSHEET: {
    canDismissBottomSheet: true,
    pageResponse: sheetPage(
      'Almost ready to pay',
      'It takes a minute. Then you pay straight from your bank account.',
      'Not now',
      payButton(user, 'Set a UPI PIN', navigate(ACCOUNTS_PAGE)),
    ),
  },
});

export const notOnUPI: PageNudges = {
  BOTTOMSHEET: {
    canDismissBottomSheet: true,
    pageResponse: sheetPage('Not on UPI', 'They can’t receive money yet', 'Close'),
  },
};
