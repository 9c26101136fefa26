import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { button, buttonSlot, card, cardSlot, titleSlot } from '../builders/widgets.ts';

export const cardsHome: PageSource = {
  answer: ({ user }) => {
    user.records.tabVisit = { intent: 'CARD', time: Date.now() };
    return page(
      { pn: 'CardsHome', pgid: 'cards_home' },
      [
        titleSlot('₹12,400 due', 'Pay by 5 January'),
        cardSlot('cards', [
          card('RuPay credit card', `${user.firstName} ${user.lastName}, ending 1177`),
        ]),
        buttonSlot('pay', [button('Pay the card bill', navigate('/demo/one'))]),
      ],
      { pageTitle: 'Your cards' },
    );
  },
};
