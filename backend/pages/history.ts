import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { card, cardSlot, header } from '../builders/widgets.ts';

export const history: PageSource = {
  answer: () =>
    page(
      { pn: 'History', pgid: 'history' },
      [
        cardSlot(
          'december',
          [
            card('City Power', '₹1,240 on 21 December', navigate('/demo/receipt?id=A7')),
            card('Meera Iyer', '₹350 on 18 December', navigate('/demo/receipt?id=B3')),
          ],
          { header: header('December') },
        ),
      ],
      { pageTitle: 'Transactions' },
    ),
};
