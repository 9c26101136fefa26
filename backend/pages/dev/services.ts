/*
 * Builds a development page with one slot of cards that lead to payment requests, cards, help and
 * the split page. Entries with a fixed address go through `link`, while the two help cards take
 * their action from `openHelp`.
 */
import type { PageSource } from '../../answers/sources.ts';
import { alwaysFetched, page } from '../../builders/page.ts';
import { card, cardSlot } from '../../builders/widgets.ts';
import { openHelp } from '../help.ts';
import { REQUESTS_PAGE } from '../moneyRequests.ts';
import { PARTNER_CARD_PIN_PAGE } from '../partnerCardPin.ts';
import { link } from './start.ts';

/** Links to what other companies provide: help and the partner's cards. */
export const services: PageSource = {
  // Only the help cards depend on the visitor, so `user` goes nowhere else. One call narrows the
  // topics to `payments`, the other leaves the choice of topics to `openHelp`.
  answer: ({ user }) =>
    page(
      { pn: 'DevServices', pgid: 'dev_services' },
      [
        cardSlot('entries', [
          link('Payment requests', REQUESTS_PAGE, 'Who asks for money'),
          link('Your cards', '/cards/home', 'With the partner’s card'),
          link('PIN for the partner card', PARTNER_CARD_PIN_PAGE, 'Takes the card’s details'),
          link('Profile', '/profile', 'With help'),
          card('Help with payments', 'Two topics', openHelp(user, ['payments'])),
          card('All topics', 'Five of them', openHelp(user)),
          link('Split page', '/demo/split', 'A card above a sheet'),
          link('Split page, open', '/demo/split?open', 'Its sheet is drawn up'),
          link('Split page, with news', '/demo/split?news', 'An animation comes first'),
        ]),
      ],
      { ...alwaysFetched, pageTitle: 'Services' },
    ),
};
