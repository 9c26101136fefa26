import type { RichActionCard } from '@/network/wire/card';
import type { Slot } from '@/network/wire/page';
import type { PageSource, UserVisit } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { messageSlot } from '../builders/message.ts';
import { click, neverCached, page } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import { button, card, cardSlot, homeAvatar, picture, type Card } from '../builders/widgets.ts';
import type { MoneyRequest } from '../dataSync/userRecords.ts';
import type { User } from '../session/users.ts';
import { payButton } from './payButton.ts';

export const REQUESTS_PAGE = '/txn/pending_requests';

const name = { pn: 'PendingRequests', pgid: 'pending_requests' };

export const titleOfRequest = ({ from, amount }: MoneyRequest) =>
  `${from.name} asks for ${rupees.format(amount)}`;

export const moneyRequests: PageSource = {
  answer: ({ user, origin }) => {
    const cards = requestCards(user);
    return page(
      name,
      cards.length > 0
        ? [cardSlot('requests', cards)]
        : [
            messageSlot(
              picture(origin, 'transaction/emnpty_txn_history.png'),
              'No requests',
              'Requests for money show up here',
            ),
          ],
      { ...neverCached, pageTitle: 'Requests for money' },
    );
  },
};

/** The open requests for the home page, which has no such slot if there are none. */
export function requestSlots({ user, path }: UserVisit): Slot[] {
  const cards = user.isUPISessionActive ? requestCards(user, path) : [];
  return cards.length > 0 ? [cardSlot('requests', cards)] : [];
}

/**
 * A card for each request. Users who decline one return to the page `shownOn`, or else to the list
 * of requests.
 */
function requestCards(user: User, shownOn?: string): Card[] {
  return user.records.moneyRequests.map((request) => {
    const params = { requestId: request.id, shownOn };
    const answer = (type: string, ck: string) =>
      action(type, { params, tracking: click(name, ck, 'CARD_SUMMARY_LIST') });
    const choices: RichActionCard = {
      viewType: 'RICH_ACTION_CARD',
      avatar: homeAvatar(request.from.name),
      buttons: [
        button('Decline', answer('KVUPI__DECLINE_COLLECT_REQUEST', 'Decline'), {
          buttonViewType: 'OUTLINE',
          style: half,
        }),
        payButton(user, 'Pay', answer('KVUPI__ACCEPT_COLLECT_REQUEST_PAY', 'Pay'), { style: half }),
      ],
      style: { width: '100%' },
    };
    return card(titleOfRequest(request), request.note, undefined, choices);
  });
}

const half = { flex: 1 };
