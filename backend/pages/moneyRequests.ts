import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { click, neverCopied, page } from '../builders/page.ts';
import { button, buttonSlot, card, cardSlot, titleSlot } from '../builders/widgets.ts';
import { ravi } from '../ledger/parties.ts';

export const REQUESTS_PAGE = '/txn/pending_requests';

const name = { pn: 'PendingRequests', pgid: 'pending_requests' };

/** The only one that there is. */
export const requestTitle = `${ravi.name} asks for ₹250`;

export const moneyRequests: PageSource = {
  answer: ({ user, state }) =>
    page(
      name,
      state.askedForMoney.has(user)
        ? [
            cardSlot('request', [card(requestTitle, 'For the tickets')]),
            buttonSlot('answers', [
              button(
                'Decline',
                action('KVUPI__DECLINE_COLLECT_REQUEST', {
                  tracking: click(name, 'Decline', 'BUTTON_LIST_WIDGET'),
                }),
                { buttonViewType: 'OUTLINE' },
              ),
            ]),
          ]
        : [titleSlot('No requests', 'Who asks you for money is listed here.')],
      neverCopied,
    ),
};
