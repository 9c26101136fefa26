import type { OverlayNudgeData } from '@/network/wire/receipt';
import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { button, buttonSlot, card, cardSlot, richText, titleSlot } from '../builders/widgets.ts';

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

export const REDEEMED_PAGE = '/kv_rewards/redeemed';

/** Opened by the payment page, which plays the animation and then shows all but the title. */
export const redeemed: PageSource = {
  answer: () => {
    const overlay: OverlayNudgeData = {
      card: {
        value: {
          icon: { source: 'SUCCESS', height: 200 },
          title: { value: richText('You won ₹50', { style: { fontSize: 24, lineHeight: 32 } }) },
        },
      },
    };
    return page(
      { pn: 'Redeemed', pgid: 'redeemed' },
      [
        titleSlot('You won ₹50'),
        cardSlot('won', [card('₹50 cashback', 'In your bank account by tomorrow')]),
        buttonSlot('home', [
          button('Go to home', navigate('/homepage', { params: { mode: 'clear' } })),
        ]),
      ],
      {
        pageTitle: 'Your reward',
        pageNudges: { OVERLAY: { nudgeId: 'redeemed', widget: { data: overlay } } },
      },
    );
  },
};
