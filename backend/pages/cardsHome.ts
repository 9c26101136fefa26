import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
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
          card('Partner card', 'Ending 2003', action('KVCBC__UPSWING_TO_INVOKE_SDK')),
          card('An offer', 'For the partner card', openOffers),
        ]),
        buttonSlot('pay', [button('Pay the card bill', navigate('/demo/one'))]),
      ],
      { pageTitle: 'Your cards' },
    );
  },
};

const openOffers = action('CLIENT_UPSWING_INVOKE_DEEPLINKS', {
  params: { deeplink: 'cards://offers', deeplinkIos: 'cards-ios://offers' },
});
