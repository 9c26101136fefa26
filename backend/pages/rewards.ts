/*
 * Builds two pages: one sums up the cashback that the user's payments have earned, the other shows
 * what the last opened gift brought. The first reads the whole ledger, and turns a payment with a
 * gift into a card and a button that start its redemption. The second ignores the ledger and reads
 * `openedGift` from the user's records, so that record has to be set before the page can announce
 * a win. Its back action leads to the first page again.
 */
import type { PageData } from '@/network/wire/page';
import type { OverlayNudgeData } from '@/network/wire/receipt';
import type { PageSource } from '../answers/sources.ts';
import { action, goHome, navigate } from '../builders/action.ts';
import { dayOf } from '../builders/day.ts';
import { bottomButton } from '../builders/message.ts';
import { alwaysFetched, neverCached, page } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import {
  button,
  buttonSlot,
  card,
  cardSlot,
  picture,
  richText,
  amountAtEnd,
  titleSlot,
} from '../builders/widgets.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { cashbackOf, hasGift, MOST_IN_GIFT } from '../rewards/gifts.ts';
import { PAY_CONTACT_PAGE } from './contactSearch.ts';
import { payButton } from './payButton.ts';

export const REWARDS_PAGE = '/kv_rewards/cashback';

/** How many of the newest rewards are listed. */
const LISTED = 3;

export const rewards: PageSource = {
  answer: ({ user, origin }) => {
    const payments = user.records.ledger.list();
    // Payments without cashback drop out here, so the count in the title and the listed cards
    // cover just those that earned something.
    const earned = payments.filter((payment) => cashbackOf(payment) > 0);
    // The total covers all earned rewards, not only the listed ones: five payments with ₹10 each
    // give "₹50 cashback", "Earned with 5 payments" and three cards.
    const total = earned.reduce((sum, payment) => sum + cashbackOf(payment), 0);
    // The search stops at the first match, so if several gifts wait, the page offers one at a
    // time. The card and the button below must use the same payment.
    const gift = payments.find(hasGift);
    // The gift's card comes first and doesn't count towards `LISTED`, so there can be up to four
    // cards.
    const cards = [
      ...(gift ? [giftCard(gift, origin)] : []),
      ...earned.slice(0, LISTED).map(earnedCard),
    ];
    // Shown only if there is neither a gift nor a reward, so that the slot always has a card.
    const promise = card(
      `Up to ${rupees.format(MOST_IN_GIFT)} for each payment`,
      'Open the gift to see how much',
      undefined,
      { icon: giftIcon(origin) },
    );
    const payContact = navigate(PAY_CONTACT_PAGE, { screenType: 'Search' });
    return page(
      { pn: 'Rewards', pgid: 'rewards' },
      [
        total > 0
          ? titleSlot(
              `${rupees.format(total)} cashback`,
              `Earned with ${earned.length} ${earned.length === 1 ? 'payment' : 'payments'}`,
            )
          : titleSlot('Earn cashback', 'You get a gift each time you pay someone'),
        cardSlot('earned', cards.length > 0 ? cards : [promise]),
        buttonSlot('next', [
          gift
            ? button('Open your gift', openGiftOf(gift))
            : payButton(user, 'Pay a contact', payContact),
        ]),
      ],
      { ...alwaysFetched, pageTitle: 'Your rewards' },
    );
  },
};

export const giftIcon = (origin: string) =>
  picture(origin, 'benefit_gift.webp', { width: 40, height: 40 });

const giftCard = (payment: Payment, origin: string) =>
  card('A gift is waiting', `For paying ${payment.payeeName}`, openGiftOf(payment), {
    icon: giftIcon(origin),
  });

const earnedCard = (payment: Payment) =>
  card(payment.payeeName ?? '', dayOf(payment.epochTimestamp), undefined, {
    avatar: { charToShow: payment.payeeName },
    ...amountAtEnd(rupees.format(cashbackOf(payment)), '#027A48'),
  });

/**
 * A gift has no ID of its own here: the payment's `upiRequestId` tells which one to redeem.
 */
export const openGiftOf = ({ upiRequestId }: Payment) =>
  action('KVREWARDS__INITIATE_REDEMPTION', { params: { paymentId: upiRequestId } });

export const REDEEMED_PAGE = '/kv_rewards/redeemed';

/** From a gift, the user goes back to the rewards, even while it is still being opened. */
export const backToRewards = navigate(REWARDS_PAGE, { params: { mode: 'navigate' } });

/**
 * Shows the gift that was opened last. The payment page of the app plays the overlay of this page,
 * and then shows its slots except for the first one, the title.
 */
export const redeemed: PageSource = {
  answer: ({ user }) => {
    const name = { pn: 'Redeemed', pgid: 'redeemed' };
    const pageData: PageData = {
      ...neverCached,
      pageTitle: 'Your reward',
      hardwareBackAction: backToRewards,
    };
    const { openedGift } = user.records;
    const home = bottomButton(button('Go to home', goHome));
    // This must return before the code below, which needs a payment to work out the sum. The page
    // then has no overlay.
    if (!openedGift) {
      const title = titleSlot('No gift yet', 'You get one each time you pay someone');
      return page(name, [title, home], pageData);
    }
    const sum = rupees.format(cashbackOf(openedGift));
    const overlay: OverlayNudgeData = {
      card: {
        value: {
          icon: { source: 'SUCCESS', height: 160 },
          title: {
            value: richText(`You won ${sum}`, { style: { fontSize: 24, lineHeight: 32 } }),
          },
        },
      },
    };
    // The nudge's ID contains the payment's ID, so two gifts with equal sums still have different
    // overlays.
    return page(
      name,
      [
        titleSlot(`You won ${sum}`),
        cardSlot('won', [card(`${sum} cashback`, 'It’s in your bank account now')]),
        home,
      ],
      {
        ...pageData,
        pageNudges: {
          OVERLAY: { nudgeId: `gift ${openedGift.upiRequestId}`, widget: { data: overlay } },
        },
      },
    );
  },
};
