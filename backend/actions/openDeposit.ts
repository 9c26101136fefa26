import type { ActionSource } from '../answers/sources.ts';
import { refuseFields, runAction } from '../builders/answer.ts';
import { rupees } from '../builders/rupees.ts';
import { payeeAt } from '../dataSync/payees.ts';
import { depositAccount, depositLimits, depositTerms, titleOfTerm } from '../deposits/deposits.ts';
import { depositsDesk } from '../ledger/parties.ts';
import { placeOrder } from '../orders/orders.ts';
import { partyOf } from '../session/users.ts';

/** Opens the payment for a new deposit. The deposit exists once that is paid. */
export const openDeposit: ActionSource = {
  answer: ({ state, user, params }) => {
    const formData = (params.formData ?? {}) as { amount?: string; months?: string };
    const amount = Number(formData.amount);
    const term = depositTerms.find(({ months }) => String(months) === formData.months);
    const { least, most } = depositLimits;
    if (!(amount >= least && amount <= most)) {
      const range = `from ${rupees.format(least)} to ${rupees.format(most)}`;
      return refuseFields({ amount: `Choose an amount ${range}` });
    }
    if (!term) {
      return refuseFields({ months: 'Choose for how long' });
    }
    return runAction(
      placeOrder(state, user, {
        payee: payeeAt(state, user.records, depositsDesk.vpa),
        amount,
        description: `${titleOfTerm(term)} at ${term.rate}% a year`,
        to: depositAccount(state.bank, partyOf(user)),
        whenPaid: () => {
          user.records.deposits.unshift({ ...term, amount, since: Date.now() });
        },
      }),
    );
  },
};
