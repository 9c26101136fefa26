import type { ActionSource } from '../answers/sources.ts';
import { runAction, showMessage } from '../builders/answer.ts';
import { payeeAt } from '../dataSync/payees.ts';
import { cardBillsDesk } from '../ledger/parties.ts';
import { placeOrder } from '../orders/orders.ts';
import { accountOf, titleOf } from '../pages/bankAccounts.ts';
import { owedOn } from '../pages/cardsHome.ts';

/** Opens the payment of everything that is owed on a credit card. */
export const payCardBill: ActionSource = {
  answer: ({ state, user, params }) => {
    const account = accountOf(user, params);
    const amount = account ? owedOn(account) : 0;
    if (!account || amount <= 0) {
      return showMessage('There is nothing to pay on this card', false);
    }
    return runAction(
      placeOrder(state, user, {
        // The app writes "RBL" as "Rbl" in the names of payees, so this name contains no bank.
        payee: {
          ...payeeAt(state, user.records, cardBillsDesk.vpa),
          name: `Credit card ending ${account.lasting.maskedAccountNumber.slice(-4)}`,
        },
        amount,
        description: titleOf(account),
        to: account.money,
        isDue: () => owedOn(account) === amount,
      }),
    );
  },
};
