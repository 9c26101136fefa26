import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { card, cardSlot, header } from '../builders/widgets.ts';
import { openReceipt, wordsFor } from './receipt.ts';

export const history: PageSource = {
  answer: ({ user, state }) => {
    const today = user.records.ledger
      .list()
      .filter(({ epochTimestamp }) => epochTimestamp >= state.startedAt);
    const cards = today.map((payment) => {
      const { verb, sum, other = '' } = wordsFor(payment);
      return card(other, `${verb} ${sum}`, openReceipt(payment.upiRequestId, 'HISTORY'));
    });
    return page(
      { pn: 'History', pgid: 'history' },
      [
        ...(cards.length > 0 ? [cardSlot('today', cards, { header: header('Today') })] : []),
        cardSlot(
          'december',
          [
            card('City Power', '₹1,240 on 21 December', navigate('/demo/receipt?id=A7')),
            card('Meera Iyer', '₹350 on 18 December', navigate('/demo/receipt?id=B3')),
          ],
          { header: header('December') },
        ),
      ],
      // Asked for each time, but there without a network too.
      { pageTitle: 'Transactions', pageTTL: 0 },
    );
  },
};
