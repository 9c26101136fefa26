/*
 * Builds two grids for the home page: people to pay, and bills with recharges. Both turn their
 * data into tiles through `gridCard`, and wrap the list in a slot. The first grid takes its people
 * from past payments. The second walks through the known billers, matches each with the user's
 * bills and their payments, and lets the result decide both the text on the tile and the page
 * behind it.
 */
import type { Action } from '@/network/wire/action';
import type { PrimitiveCard } from '@/network/wire/card';
import type { Slot } from '@/network/wire/page';
import type { CardSummaryListData } from '@/network/wire/widget';
import type { UserVisit } from '../answers/sources.ts';
import { billers, type Biller } from '../bills/billers.ts';
import { navigate } from '../builders/action.ts';
import { slot, widget } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import { header, homeAvatar, picture, richText } from '../builders/widgets.ts';
import { paidPeople } from '../dataSync/payees.ts';
import { SELF_PAY } from '../ledger/parties.ts';
import { paymentFor } from '../orders/orders.ts';
import { askAmount } from './amount.ts';
import { billerIcon, billerPage, billPage } from './bills.ts';
import { SELF_PAY_PAGE } from './classicAmount.ts';
import { PAY_CONTACT_PAGE } from './contactSearch.ts';
import { openFromHome } from './homeLink.ts';
import { WHOSE_PHONE_PAGE } from './rechargePlans.ts';

/**
 * Suggests the people whom the user has paid last. The app shows them until it knows enough people
 * itself.
 */
export function suggestedPayees({ state, user, origin }: UserVisit): Slot {
  const icon = (name: string) =>
    picture(origin, `transaction/send_money/${name}.png`, { width: 40, height: 40 });
  // Seven people and the tile for paying oneself make at most eight, which is two full rows of
  // four. The cut keeps the order of `paidPeople`, so the first seven stay.
  const people = paidPeople(state, user)
    .slice(0, 7)
    .map(({ name, vpa }) => gridCard(name, { avatar: homeAvatar(name) }, askAmount('VPA', vpa)));
  // Stands in only while nobody has been paid, so that the grid offers more than a payment to
  // oneself. It opens the contact search instead of asking for an amount.
  const firstPayee = gridCard(
    'A contact',
    { icon: icon('sendmoney_contact') },
    navigate(PAY_CONTACT_PAGE, { screenType: 'Search' }),
  );
  const data: CardSummaryListData = {
    orientation: 'GRID',
    numGridColumns: 4,
    gap: 0,
    colGap: 13,
    renderableComponents: [
      gridCard(
        SELF_PAY,
        { icon: icon('homepage_self_pay') },
        navigate(SELF_PAY_PAGE, { screenType: 'BottomSheet' }),
      ),
      ...(people.length > 0 ? people : [firstPayee]),
    ],
  };
  // The view type sets this list apart from the grid of bills, which sends the same widget without
  // one.
  return slot(
    'payees',
    widget('CARD_SUMMARY_LIST', data, { viewType: 'CLIENT_SUGGESTED_CONTACTS' }),
  );
}

/**
 * `look` is spread after the title, so a title in it would win over the name. The action sits
 * beside `value`, not inside it.
 */
const gridCard = (name: string, look: PrimitiveCard, action: Action) => ({
  value: {
    type: 'PrimitiveCard',
    cardType: 'VERTICAL_GRID_CARD',
    orientation: 'PORTRAIT',
    title: {
      value: richText(name, {
        noOfLines: 1,
        style: { fontSize: 14, lineHeight: 18, textAlign: 'center', color: '#1D2939' },
      }),
    },
    ...look,
  } as const,
  action,
});

export function billsAndRecharges(visit: UserVisit): Slot {
  // This picture has its own background, so it is large enough to cover that of the tile.
  const icon = picture(visit.origin, 'transaction/send_money/sendmoney_mobile.png', {
    width: 44,
    height: 44,
  });
  const recharge = openFromHome(WHOSE_PHONE_PAGE, 'Mobile', { screenType: 'Search' });
  // The mobile tile comes first, followed by one tile for each biller in the order of `billers`,
  // even where the user has no bill.
  const data: CardSummaryListData = {
    orientation: 'GRID',
    numGridColumns: 3,
    gap: 0,
    colGap: 0,
    containerStyle: { backgroundColor: '#FFFFFF', borderRadius: 16, paddingTop: 4 },
    renderableComponents: [
      gridCard('Mobile', { icon, iconSize: 'LARGE', iconBackgroundColor: '#EFEDFF' }, recharge),
      ...billers.map((biller) => billerCard(visit, biller)),
    ],
  };
  return slot(
    'bills',
    widget('CARD_SUMMARY_LIST', data, { header: header('Bills and recharges') }),
  );
}

/** Shows how the user's bill stands. If there are several, one that is due goes first. */
function billerCard({ state, user, origin }: UserVisit, biller: Biller) {
  // Payments are attached first, because the next filter and the choice below both read them. A
  // bill that isn't the user's own stays only if a payment is found for it.
  const bills = user.records.bills
    .filter((bill) => bill.biller === biller)
    .map((bill) => ({ ...bill, payment: paymentFor(state, user, bill) }))
    .filter(({ isOwn, payment }) => isOwn || payment);
  // Takes the first bill without a payment, or else the last of the list. Of a paid, an unpaid and
  // another paid bill, the second is shown; of two paid ones, also the second. A pending payment
  // counts as a payment here, so such a bill gives way to an unpaid one. With no bills, the result
  // is undefined.
  const bill = bills.find(({ payment }) => !payment) ?? bills.at(-1);
  // Without a bill, the empty array leaves both text and colour undefined, and the tile gets no
  // description. An unpaid bill shows its amount.
  const [text, color] = !bill
    ? []
    : !bill.payment
      ? [rupees.format(bill.amount), '#B54708']
      : bill.payment.status === 'PENDING'
        ? ['Being paid', '#475467']
        : ['Paid', '#027A48'];
  const style = { fontSize: 12, lineHeight: 16, textAlign: 'center', color } as const;
  // The tap leads to the chosen bill, or to the page of the biller if there is none. Analytics
  // gets the name of the service in both cases.
  return gridCard(
    biller.service,
    {
      ...billerIcon(origin, biller),
      description: text ? { value: richText(text, { noOfLines: 1, style }) } : undefined,
    },
    openFromHome(bill ? billPage(bill) : billerPage(biller), biller.service),
  );
}
