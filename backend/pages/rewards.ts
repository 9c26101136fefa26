import type { PageSource } from '../answers/sources.ts';
import { page } from '../builders/page.ts';
import { card, cardSlot, titleSlot } from '../builders/widgets.ts';

/** Greets with a message each time. */
export const rewards: PageSource = {
  answer: () =>
    page(
      { pn: 'Rewards', pgid: 'rewards' },
      [
        titleSlot('₹186 cashback', 'Earned this month'),
        cardSlot('earned', [
          card('₹50 for a mobile recharge', '19 December'),
          card('₹136 for a card bill', '4 December'),
        ]),
      ],
      {
        pageTitle: 'Your rewards',
        pageNudges: { TOAST: { toastMessage: 'You earned ₹50 this week', toastType: 'SUCCESS' } },
      },
    ),
};
