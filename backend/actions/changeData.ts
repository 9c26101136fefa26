/*
 * Looks up a named change, applies it to the calling user's records or the ledger, and shows the
 * returned text as a message. The changes edit the state in memory, so they last until it is
 * replaced, and repeating one can give another result.
 */
import type { ActionSource } from '../answers/sources.ts';
import type { BackendState } from '../BackendState.ts';
import { showMessage } from '../builders/answer.ts';
import { ledgerChanges } from '../ledger/ledgerChanges.ts';
import { meera } from '../ledger/parties.ts';
import type { User } from '../session/users.ts';

/** Changes at the server that no phone has asked for. Each returns a message with its result. */
export const dataChanges: Readonly<Record<string, (user: User, state: BackendState) => string>> = {
  'Meera pays ₹250': ledgerChanges['Meera pays ₹250'],
  'Settle what is pending': ledgerChanges['Settle what is pending'],
  'Rename Kotak Bank': ({ records: { bankAccounts } }) => {
    const account = bankAccounts.find(({ lasting }) => lasting.bankName === 'Kotak Bank');
    if (!account) {
      return 'There is no Kotak Bank';
    }
    // The search goes by the old name, so a second run finds no account unless another one is
    // still called Kotak Bank.
    account.lasting.bankName = 'New Kotak Bank';
    return 'It is the New Kotak Bank now';
  },
  'Close HDFC Bank': ({ records }) => {
    records.bankAccounts = records.bankAccounts.filter(
      ({ lasting }) => lasting.bankName !== 'HDFC Bank',
    );
    return `Accounts left: ${records.bankAccounts.length}`;
  },
  'Forget Meera': ({ records }) => {
    records.forgottenPayees.push(meera.vpa);
    return 'Meera is forgotten';
  },
  'Other news': ({ records }) => {
    // The count may be unset at first, so the first run makes it 1 and the next 2.
    records.newsCount = (records.newsCount ?? 0) + 1;
    return 'The split page has other news';
  },
};

export const changeData: ActionSource = {
  answer: ({ user, state, params }) => {
    const change = dataChanges[String(params.change)];
    if (!change) {
      return { actionSuccess: false, errorMessage: 'There is no such change' };
    }
    return showMessage(change(user, state));
  },
};
