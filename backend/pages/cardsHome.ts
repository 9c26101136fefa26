import { navigate } from '../builders/action.ts';
import { button, buttonSlot } from '../builders/button.ts';
import { card, cardSlot } from '../builders/card.ts';
import { page } from '../builders/page.ts';
import { titleSlot } from '../builders/text.ts';
import type { PageSource } from './PageSource.ts';

export const cardsHome: PageSource = {
  answer: ({ user }) =>
    page({ pn: 'CardsHome', pgid: 'cards_home' }, [
      titleSlot('Your cards', `${user.firstName} ${user.lastName}`),
      cardSlot('cards', [card('RuPay credit card', 'Ending 1177. ₹12,400 due on 5 January')]),
      buttonSlot('pay', [button('Pay the card bill', navigate('/demo/one'))]),
    ]),
};
