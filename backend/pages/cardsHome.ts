import { navigate } from '../builders/action.ts';
import { button, buttonSlot } from '../builders/button.ts';
import { card, cardSlot } from '../builders/card.ts';
import { page } from '../builders/page.ts';
import { titleSlot } from '../builders/text.ts';
import type { PageSource } from './PageSource.ts';

export const cardsHome: PageSource = {
  answer: ({ user }) =>
    page(
      { pn: 'CardsHome', pgid: 'cards_home' },
      [
        titleSlot('₹12,400 due', 'Pay by 5 January'),
        cardSlot('cards', [
          card('RuPay credit card', `${user.firstName} ${user.lastName}, ending 1177`),
        ]),
        buttonSlot('pay', [button('Pay the card bill', navigate('/demo/one'))]),
      ],
      { pageTitle: 'Your cards' },
    ),
};
