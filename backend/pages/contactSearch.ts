/*
 * Builds the search pages on which the user picks whom to pay, which phone to recharge or whom to
 * ask for an invite. `searchPage` turns a title and a callback into a page source and runs the
 * callback again for each visit, so recent people and phones are worked out from the state of that
 * moment. The callback returns data providers, which pair a source of results with the action for
 * a chosen one. Ready-made cards either carry an action of their own, as in `friendCard`, or leave
 * it to their provider, as in `rechargedCard`.
 */
import type { Action } from '@/network/wire/action';
import type { SearchDataProvider, SearchResultCard, SearchWidgetData } from '@/network/wire/search';
import type { PageSource, UserVisit } from '../answers/sources.ts';
import type { BackendState } from '../BackendState.ts';
import { action, navigate } from '../builders/action.ts';
import { alwaysFetched, page, slot, widget } from '../builders/page.ts';
import { button, iconPicture, picture, richText } from '../builders/widgets.ts';
import { paidPeople } from '../dataSync/payees.ts';
import { SELF_PAY } from '../ledger/parties.ts';
import { orderWithId } from '../orders/orders.ts';
import { networkOf } from '../recharges/operators.ts';
import { partyOf, type User } from '../session/users.ts';
import { askAmount, PAYEE_PAGE } from './amount.ts';
import { SELF_PAY_PAGE } from './classicAmount.ts';
import { openForPhone, PLAN_PAGE } from './rechargePlans.ts';

export const PAY_CONTACT_PAGE = '/txn/contacts';
export const PAY_ADDRESS_PAGE = '/txn/upi_id';

/** The app adds the chosen person to these two actions. */
const payChosen = navigate(PAYEE_PAGE, { screenType: 'AmountInputV2' });
/**
 * Shared by every provider of the recharge page, so a recent number, a typed one and a contact all
 * lead to the plans in the same way.
 */
const showPlans = openForPhone(PLAN_PAGE, {}, 'Recharge');

/**
 * Ten digits, the first from 6 to 9, with nothing before or after: 9876543210 fits, but 5876543210
 * and +919876543210 do not. In the functions below that unpack a `Phone`, the same name means that
 * person's number and hides this pattern.
 */
const mobileNumber = '^[6-9][0-9]{9}$';

/**
 * The two providers that paying and recharging have in common. Both get the caller's
 * `searchAction`, so a person found by the server is handled like one from the phone's contacts.
 */
function contacts(searchAction: Action): SearchDataProvider[] {
  return [
    { type: 'LOCAL', sectionLabel: 'Contacts', searchAction },
    {
      type: 'SERVER',
      regex: mobileNumber,
      searchAction,
      serverAction: action('DEV__FIND_PAYEE'),
    },
  ];
}

/**
 * The card for the user's own account comes first without any condition, so "Recents" has one card
 * even for somebody who has paid nobody, and four at most.
 */
export const payContact = searchPage('Pay a contact', ({ state, origin, user }) => ({
  dataProviderType: 'CONTACTS',
  dataProviders: [
    {
      type: 'CLIENT_CONTACT_PREFETCHED',
      sectionLabel: 'Recents',
      searchAction: payChosen,
      searchValues: [selfPayCard(origin), ...recentlyPaid(state, user).map(friendCard)],
    },
    ...contacts(payChosen),
  ],
}));

/**
 * The link has neither `to` nor `pa` in its query, so `selfPay` begins with its first step, the
 * choice of the account that gets the money. The action sits in the description, as in
 * `friendCard`.
 */
const selfPayCard = (origin: string): SearchResultCard => ({
  type: 'KVUPI__SELF_PAY',
  title: { value: richText(SELF_PAY) },
  description: { value: richText('To your own account'), action: navigate(SELF_PAY_PAGE) },
  icon: iconPicture(origin, 'app/self_pay.png'),
});

/** Up to three people with a mobile number whom the user has paid, beginning with the latest. */
const recentlyPaid = (state: BackendState, user: User): Phone[] =>
  paidPeople(state, user)
    .filter(({ mobileNumber }) => mobileNumber)
    .slice(0, 3);

/**
 * Both fields may be missing, so a list of phones has to be filtered by number before cards are
 * made from it: `recentlyPaid` does this itself, and `onePerNumber` does it for recharges.
 */
interface Phone {
  name?: string | null;
  mobileNumber?: string;
}

/** Keeps only the first entry for each mobile number. */
function onePerNumber(phones: readonly Phone[]): Phone[] {
  // These positions match those in `phones`, which the comparison below depends on. Entries
  // without a number must therefore stay in this list and are dropped only by the filter.
  const numbers = phones.map(({ mobileNumber }) => mobileNumber);
  // An entry stays if its number is first found at its own index. With the numbers A, B, A, the
  // third has index 2 but is found at 0, so it goes. The order of the rest does not change.
  return phones.filter(
    ({ mobileNumber }, index) => mobileNumber && numbers.indexOf(mobileNumber) === index,
  );
}

/**
 * Without a name, the number serves as the title too. The empty default only satisfies the type,
 * because `recentlyPaid` has already left out people without a number.
 */
const friendCard = ({ name, mobileNumber = '' }: Phone): SearchResultCard => ({
  type: 'PrimitiveCard',
  title: { value: richText(name ?? mobileNumber) },
  description: { value: richText(mobileNumber), action: askAmount('CONTACT', mobileNumber) },
});

/**
 * The recent numbers come before the pattern for a typed number and the contacts. Their section
 * label depends on the count, since a single card leaves no other recharges to speak of.
 */
export const rechargeContact = searchPage(
  'Mobile recharge',
  ({ state, origin, user }) => {
    // The user's own entry goes in first, so it wins over a later recharge of the same number and
    // keeps the first place. The cut to four comes after the duplicates are gone; otherwise,
    // repeated recharges of one phone would push out other numbers.
    const phones = onePerNumber([partyOf(user), ...recentlyRecharged(state, user)]).slice(0, 4);
    return {
      dataProviderType: 'CONTACTS',
      dataProviders: [
        {
          type: 'PRE_FETCHED',
          sectionLabel: phones.length > 1 ? 'Your number and last recharges' : 'Your number',
          searchAction: showPlans,
          searchValues: phones.map((phone) => rechargedCard(state, phone)),
        },
        { type: 'LOCAL_REGEX', regex: mobileNumber, searchAction: showPlans },
        ...contacts(showPlans),
      ],
      topContent: [
        {
          value: picture(origin, 'bbps/contact_page_banner.png', {
            width: 320,
            height: 117,
            style: { marginTop: 20 },
          }),
        },
      ],
      topContentHeight: 160,
    };
  },
  // The headings that the app draws on this page have the same colour.
  { backgroundColor: '#F2F4F7' },
);

/** The phones that the user has recharged, beginning with the latest. */
const recentlyRecharged = (state: BackendState, user: User): Phone[] =>
  user.records.ledger
    .list()
    .filter(({ status }) => status === 'SUCCESS')
    .flatMap(({ upiRequestId }) => orderWithId(state, user, upiRequestId)?.recharge?.phone ?? []);

/**
 * Shows the number once if there is no name or the name is just the number, and otherwise both, as
 * in "Meera • 9876543210". The card has no action, so the provider's `searchAction` applies.
 */
const rechargedCard = (
  state: BackendState,
  { name, mobileNumber = '' }: Phone,
): SearchResultCard => ({
  type: 'PrimitiveCard',
  title: {
    value: richText(!name || name === mobileNumber ? mobileNumber : `${name} • ${mobileNumber}`),
  },
  description: { value: richText(`${networkOf(state, mobileNumber).operator.name} prepaid`) },
});

/**
 * The part that both invite pages share. `searchPage` and `invite` spread it into new objects, so
 * one constant can serve every visit.
 */
const whomToInvite: SearchWidgetData = {
  dataProviderType: 'CLIENT_CONTACT_WHITELIST',
  dataProviders: [
    {
      type: 'CLIENT_CONTACT_WHITELIST',
      sectionLabel: 'Ask for an invite',
      searchAction: payChosen,
    },
  ],
};

/**
 * Used by the card for a search without a match and by the button for an empty list, so both ways
 * out do the same.
 */
const tellFriend = action('DEV__TELL_A_FRIEND');

/**
 * Adds two cards to the shared data: one for a name that matches nobody, the other for when there
 * is nobody to list at all.
 */
export const invite = searchPage('Ask for an invite', () => ({
  ...whomToInvite,
  noMatchCard: {
    type: 'RichCard',
    title: { value: richText('Nobody of that name') },
    description: {
      value: richText('Tell a friend', { style: { color: '#4D43FE' } }),
      action: tellFriend,
    },
  },
  noCollectionCard: {
    type: 'RichActionCard',
    title: { value: richText('Nobody to ask yet') },
    buttons: [button('Tell a friend', tellFriend)],
  },
}));

/**
 * The same search with neither of those cards, which leaves both empty cases to the app.
 */
export const inviteWithoutCards = searchPage('Invite without cards', () => whomToInvite);

/**
 * The pattern wants at least one character before the @ and at least three after it, so
 * "name@bank" fits and "name@ab" does not. The server action is limited to the search type `VPA`,
 * unlike the one in `contacts`. The suggestions offer whole handles, including the @.
 */
export const payAddress = searchPage(
  'Pay a UPI ID',
  () => ({
    dataProviders: [
      {
        type: 'SERVER',
        regex: '^[\\w.-]+@[\\w.-]{3,}$',
        searchAction: payChosen,
        serverAction: action('DEV__FIND_PAYEE', { params: { searchTypes: ['VPA'] } }),
      },
    ],
    suggestions: {
      type: 'VPA_HANDLE',
      orientation: 'LANDSCAPE',
      suggestionsComponents: ['@kavora', '@okbizaxis'].map((handle) => ({
        value: { title: handle, actualTitle: handle },
      })),
    },
  }),
  { hint: 'Type a UPI ID, such as name@bank' },
);

/**
 * Being a function declaration, it can be called by the constants above it. The last parameter
 * defaults to an empty object, and each option in it has its own default, so a page may set just
 * the hint or just the colour.
 */
function searchPage(
  pageTitle: string,
  search: (visit: UserVisit) => SearchWidgetData,
  { hint = 'Name or mobile number', backgroundColor = '#F9FAFB' } = {},
): PageSource {
  // The title also gives the page its names: "Pay a contact" becomes `Payacontact` and, in lower
  // case, `payacontact`. Rewording a title therefore changes the page's id, and two pages with the
  // same title would share one.
  const name = pageTitle.replaceAll(' ', '');
  return {
    answer: (visit) => {
      // The callback's data is spread last, so a page that returned its own `searchBar` would
      // replace this one.
      const data: SearchWidgetData = {
        searchBar: {
          value: {
            searchIcon: iconPicture(visit.origin, 'app/search.png'),
            searchHint: { text: hint },
          },
        },
        ...search(visit),
      };
      // The slot and the page get the same colour, so the search does not stand out as a box
      // against its background.
      return page(
        { pn: name, pgid: name.toLowerCase() },
        [
          slot('search', widget('SEARCH_WIDGET', data, { viewType: 'EXPANDED' }), {
            padding: '8px 20px',
            backgroundColor,
          }),
        ],
        { ...alwaysFetched, pageTitle, layoutParams: { backgroundColor } },
      );
    },
  };
}
