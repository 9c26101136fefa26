import type { ActionSource } from '../answers/sources.ts';
import type { BackendState } from '../BackendState.ts';
import { showMessage } from '../builders/answer.ts';
import { payerOf } from '../dataSync/userRecords.ts';
import { between, meera } from '../ledger/parties.ts';
import { accountAt } from '../ledger/pay.ts';
import { partyOf, type User } from '../session/users.ts';

/** What may happen at the server without the phone's doing. Each tells how it went. */
export const dataChanges: Readonly<Record<string, (user: User, state: BackendState) => string>> = {
  'Meera pays ₹250': (user, state) => {
    const { ledger } = user.records;
    const transactionId = state.bank.newTransactionId();
    const to = accountAt(state, partyOf(user)).id;
    if (!state.bank.move({ transactionId, from: meera.vpa, to, amount: 250_00 })) {
      return 'Meera has no money left';
    }
    ledger.add({
      upiRequestId: transactionId,
      ...between(meera, payerOf(partyOf(user), user.records)),
      amount: 250,
      currency: 'INR',
      status: 'SUCCESS',
      statusCode: '00',
      entryType: 'CREDIT',
      transactionType: 'PAY',
      purposeCode: '00',
      rewardsCashback: 0,
    });
    return `Paid. There are ${ledger.list().length} payments now`;
  },
  'Settle what is pending': ({ records: { ledger } }) => {
    const pending = ledger.list().filter(({ status }) => status === 'PENDING');
    pending.forEach(({ transactionId }) => ledger.settle(transactionId));
    return `Settled: ${pending.length}`;
  },
  'Rename Kotak Bank': ({ records: { bankAccounts } }) => {
    const account = bankAccounts.find(({ lasting }) => lasting.bankName === 'Kotak Bank');
    if (!account) {
      return 'There is no Kotak Bank';
    }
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
