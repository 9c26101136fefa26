/*
 * Answers with the menu from which the sample pages are reached, grouped into sections of cards.
 * Nearly every card comes from `link`, which other menus under this folder import as well, so a
 * change to it shows there too. Two groups aren't fixed: the waits are read from the keys of
 * `waits`, and the oldest payment depends on the visitor's ledger. The page is open, so it must
 * also work without a user.
 */
import type { ScreenType } from '@/navigation/Routes';
import type { Slot } from '@/network/wire/page';
import type { PageSource } from '../../answers/sources.ts';
import { navigate } from '../../builders/action.ts';
import { page } from '../../builders/page.ts';
import { card, cardSlot, header, titleSlot, type Card } from '../../builders/widgets.ts';
import type { User } from '../../session/users.ts';
import { RECHARGES_PAGE } from '../history.ts';
import { PAYMENT_PAGE } from '../paymentDetails.ts';
import { openReceipt } from '../receipt.ts';
import { MANAGEMENT_PAGE } from '../walletCards.ts';
import { CHANGING_PAGE, CHANGING_TABS } from './changing.ts';
import { WAITING_PAGE, waits } from './waiting.ts';

/** Links to every sample page. */
export const start: PageSource = {
  open: true,
  // `user` serves only the card for the oldest payment. Everything else in the menu is the same
  // for each visitor.
  answer: ({ user }) =>
    page(
      { pn: 'DevStart', pgid: 'dev_start' },
      [
        titleSlot('Kavora', 'Every page that this server knows'),
        section('Pages', [
          link('Two pages', '/demo/one', 'Texts, pictures, cards and buttons'),
          link('Long page', '/demo/long', 'Sixty widgets'),
          link('Collapsible headers', '/demo/collapsible'),
          link('Tabs', '/demo/tabs', 'Both looks of a row of tabs'),
          link('Design', '/dev/design', 'Buttons, texts and pictures in every kind'),
          link('Cards', '/dev/cards', 'One of every kind'),
          link('Widgets', '/dev/widgets', 'Samples of every kind'),
          link('Error card', '/dev/error-card'),
          link('All widgets', '/dev/widgets?all', 'Sixty on one page'),
          link('Forms', '/dev/forms', 'Fields of every kind'),
          link('Nudges', '/demo/nudges', 'What a page does when it arrives'),
        ]),
        section('Layouts', [
          link('Sheet', '/demo/sheet', 'Over this page', 'BottomSheet'),
          link('Tabs of pages', '/demo/tabview', undefined, 'TabView'),
          link('Tabs that fill the screen', '/demo/tabs', undefined, 'TABS_SLOT'),
          link('Search', '/demo/search', undefined, 'Search'),
          link('Scan and pay', '/demo/scan', 'The classic way'),
          link('Amount', '/txn/amt?pa=meera@kavora', 'The classic way', 'AmountInput'),
          card('Receipt', 'Of an earlier payment', openReceipt('KV1', 'TRANSACTION')),
        ]),
        section('Copies and failures', [
          link('Receipts', '/demo/receipt?id=A7', 'Two pages with the same path'),
          link('Short-lived page', '/demo/ttl', 'Tells when it was fetched'),
          link('Page without content', '/demo/empty'),
          link('Broken widgets', '/demo/faults'),
          link('Widget that breaks its page', '/demo/throwing'),
          link('Page that fails', '/demo/failing'),
          link('Page that comes too late', '/demo/slow', 'Twenty seconds'),
          link('Changing page', CHANGING_PAGE, 'Another one with every fetch'),
          link('Changing page with a sheet', `${CHANGING_PAGE}?sheet`, 'The sheet opens only once'),
          link('Changing tabs', CHANGING_TABS, undefined, 'TabView'),
          link('Stores', '/dev/stores', 'Changes what the app keeps copies of'),
        ]),
        section('Actions', [
          link('Actions', '/dev/actions', 'One of every kind'),
          link('Answers', '/dev/answers', 'Everything that can follow an action'),
        ]),
        section('Waiting for', [
          ...Object.keys(waits).map((wait) => link(wait, waitingFor(wait), 'A few seconds')),
          link('Steps', `${waitingFor('A page')}&steps`, 'Three, one after the other'),
        ]),
        section('The app itself', [
          link('Pay', '/dev/pay', 'Payees of every kind'),
          link('Recharge and UPI Lite', '/dev/recharge', 'A phone and a wallet to top up'),
          link('Contacts and search', '/dev/contacts', 'Whom to pay, recharge or ask'),
          link('Services', '/dev/services', 'Push, help and the partner’s cards'),
          link('Home', '/homepage'),
          link('Cards', '/cards/home'),
          link('Deposits', '/deposit/home'),
          link('Rewards', '/kv_rewards/cashback'),
          link('History', '/txn/history_v3'),
          link('Recharge history', RECHARGES_PAGE, 'Without other payments', 'BillsHistory'),
          link('Statement', '/dev/statement', 'For the days that you select'),
          ...oldestPayment(user),
          link('UPI Lite', MANAGEMENT_PAGE, 'The wallet on this phone'),
          link('Bank accounts', '/upi/onboard/upi_accounts'),
          link('My QR', '/upi/my_qr?amount=250', 'Asks for ₹250'),
          link('Login', '/login'),
        ]),
      ],
      { pageTitle: 'Development' },
    ),
};

/**
 * A link to the user's oldest payment. The app stores it when it is opened, while the payments
 * between it and the newest ones are still missing.
 */
function oldestPayment(user: User | undefined): Card[] {
  // The last entry counts as the oldest, so this relies on a ledger that lists its newest payment
  // first. Without a user, or with an empty ledger, the chain ends in `undefined` instead of
  // throwing.
  const id = user?.records.ledger.list().at(-1)?.transactionId;
  // The result is an array so that the caller can spread it into its list of links: no payment
  // then means no card, rather than a gap in the section.
  return id ? [link('Oldest payment', `${PAYMENT_PAGE}?transactionId=${id}`)] : [];
}

/**
 * The names of waits contain spaces and must survive the trip through the address, because the
 * waiting page looks them up again by exactly the same name. "A page" becomes
 * `/dev/waiting?for=A%20page`. The query is already begun here, which is why a caller adds more
 * with `&`, as in `&steps`.
 */
const waitingFor = (wait: string) => `${WAITING_PAGE}?for=${encodeURIComponent(wait)}`;

/**
 * The title is used twice, as the first argument of the slot and as its visible header, so
 * renaming a section changes both.
 */
function section(title: string, links: Card[]): Slot {
  return cardSlot(title, links, { header: header(title) });
}

/**
 * When the description is left out, the card shows the address itself. The default also applies to
 * an explicit `undefined`, which is how a caller reaches `screenType` without writing a
 * description: the link "Tabs of pages" shows `/demo/tabview` and opens as `TabView`. The address
 * is put into the action unchanged, so it must arrive here already encoded.
 */
export function link(title: string, url: string, description = url, screenType?: ScreenType): Card {
  return card(title, description, navigate(url, { screenType }));
}
