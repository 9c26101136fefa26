/*
 * Lists payees and other payments to try, each as a card that starts its flow when tapped. Payees
 * from the sample data open the amount step by UPI ID, while the two contacts use a mobile number.
 * Further cards lead to a payment to the user's own account, UPI Lite and a reward.
 */
import type { SendMoneyMode } from '@/network/wire/payment';
import type { PageSource } from '../../answers/sources.ts';
import { action, navigate } from '../../builders/action.ts';
import { alwaysFetched, page } from '../../builders/page.ts';
import { card, cardSlot, header, type Card } from '../../builders/widgets.ts';
import { visitPayee } from '../../dataSync/bankFailure.ts';
import { samplePayees, type Payee } from '../../dataSync/payees.ts';
import { ravi } from '../../ledger/parties.ts';
import { askAmount } from '../amount.ts';
import { SELF_PAY_PAGE } from '../classicAmount.ts';

/** Payees for whom the amount page has to do different things, and other payments to try. */
export const pay: PageSource = {
  // This runs on the user's records at every answer, before the page is built, so opening the page
  // does more than read data.
  answer: ({ user }) => {
    visitPayee(user.records);
    return page(
      { pn: 'DevPay', pgid: 'dev_pay' },
      [
        cardSlot(
          'addresses',
          samplePayees.map((payee) => payeeCard(payee.name, kindOf(payee), 'VPA', payee.vpa)),
        ),
        cardSlot(
          'numbers',
          [
            payeeCard(ravi.name, 'A contact', 'CONTACT', ravi.mobileNumber),
            payeeCard('Not on UPI', 'A contact', 'CONTACT', '9876599999'),
          ],
          { header: header('By mobile number') },
        ),
        cardSlot('own', [card('To my own account', undefined, navigate(SELF_PAY_PAGE))]),
        cardSlot(
          'wallet',
          [
            card(
              'Load ₹500',
              undefined,
              action('KVUPI__UPI_LITE_ADD_MONEY_INIT', { params: { amount: 500 } }),
            ),
            card('Close UPI Lite', undefined, action('KVUPI__UPI_LITE_DEREGISTRATION')),
          ],
          { header: header('UPI Lite') },
        ),
        cardSlot('reward', [
          card('Redeem a reward', undefined, action('KVREWARDS__INITIATE_REDEMPTION')),
        ]),
      ],
      { pageTitle: 'Pay', ...alwaysFetched },
    );
  },
};

/**
 * Sums up a payee as one line, with the bank status added only when it isn't `UP`. With the code
 * "1111", the filters "A" and "B" and the status `UP`, the result is "1111, A, B".
 */
const kindOf = ({ mcc, paymentMethodFilters, bankStatus }: Payee) =>
  [mcc, ...paymentMethodFilters, ...(bankStatus === 'UP' ? [] : [bankStatus])].join(', ');

/**
 * The mode has to fit the address: `VPA` goes with a UPI ID and `CONTACT` with a mobile number.
 * The types don't check this, as both are plain strings.
 */
function payeeCard(
  name: string,
  description: string,
  mode: SendMoneyMode,
  paymentAddress?: string,
): Card {
  return card(name, description, askAmount(mode, paymentAddress));
}
