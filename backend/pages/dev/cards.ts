/*
 * Builds a page that shows a group of cards for each kind, and a second page for the error card
 * alone. `cards` lists the kinds as rows of a name, the cards and an optional layout, then turns
 * each row into a slot with a header. `toggle` and `permission` put the value of a card together
 * themselves, while the other card functions here go through `card`. Both pages are open, so code
 * that needs a user must also work without one.
 */
import type { Action } from '@/network/wire/action';
import type { PermissionCard, RichActionCard, ToggleCard } from '@/network/wire/card';
import type { ImageValue, TagValue } from '@/network/wire/value';
import type { CardSummaryListData } from '@/network/wire/widget';
import type { PageSource } from '../../answers/sources.ts';
import { action, navigate } from '../../builders/action.ts';
import { neverCached, page } from '../../builders/page.ts';
import {
  button,
  card,
  cardSlot,
  header,
  picture,
  richText,
  type Card,
} from '../../builders/widgets.ts';
import type { User } from '../../session/users.ts';
import { checkBalance, titleOf } from '../bankAccounts.ts';
import { balanceCard, checkBalanceCard, profileCard, walletRow } from '../walletCards.ts';

const open = navigate('/demo/two');

/** A card of each kind. */
export const cards: PageSource = {
  open: true,
  // `user` is undefined for someone who isn't signed in. The cards of the wallet get the whole
  // visit, the others only what they need.
  answer: (visit) => {
    const { origin, user } = visit;
    // The kind names the slot as well as its header, so each row needs its own. Rows without a
    // third element leave `layout` undefined, and spreading that adds nothing.
    const slots: [kind: string, cards: Card[], grid?: CardSummaryListData][] = [
      ['BANK_ACCOUNT_CARD', [bankAccountCard(origin, user)]],
      ['RICH_CARD', [sample(origin, { viewType: 'RICH_CARD' })]],
      ['RICH_ACTION_CARD', [sample(origin, { viewType: 'RICH_ACTION_CARD', ...choices })]],
      ['KEY_VALUE_V2', [keyValueCard(origin)]],
      ['SCALABLE_TITLE', [scalableTitle('Offers'), scalableTitle('Offers for the holidays')]],
      ['ANNOUNCEMENT', [announcement(origin)]],
      ['TITLE_TAG_VALUE', [titleTagCard(origin)]],
      ['WINNER_LIST', ['Asha Rao', 'Kabir Shah'].map((name) => winner(origin, name)), grid(2)],
      [
        'VERTICAL_GRID_CARD',
        ['Meera', 'Dev Anand', 'Lakshmi Narayanan'].map(payee),
        { ...grid(3), colGap: 12 },
      ],
      ['VERTICAL_GRID_CARD_V2', [verticalCard(origin)]],
      ['HORIZONTAL_ACTION_CARD', [horizontalCard(origin)]],
      [
        'GRID_MINI_CARD',
        ['Fuel', 'Groceries'].map((title) => miniCard(origin, title)),
        { ...grid(2), gap: 12 },
      ],
      ['TOGGLE_CARD', [toggle('Autopay', {}), toggle('Refused', { refuse: true })]],
      ['PERMISSION_CARD', [permission(origin, false), permission(origin, true)]],
      ['BALANCE_CARD', [balanceCard(visit)]],
      ['UPI_LITE_HOME', [walletRow(visit)]],
      ['UPI_LITE_PROFILE', [profileCard(visit)]],
      ['UPI_LITE_CHECK_BALANCE', [checkBalanceCard(visit)]],
    ];
    return page(
      { pn: 'DevCards', pgid: 'dev_cards' },
      slots.map(([kind, list, layout]) =>
        cardSlot(kind, list, { header: header(kind), ...layout }),
      ),
      // A balance check works only once, so the app must not show this page from its cache.
      { pageTitle: 'Cards', ...neverCached },
    );
  },
};

/** This card has a page of its own, because it removes the header of its page. */
export const errorCard: PageSource = {
  open: true,
  answer: ({ origin }) =>
    page({ pn: 'DevErrorCard', pgid: 'dev_error_card' }, [
      cardSlot('card', [sample(origin, { viewType: 'ERROR_CARD' })]),
    ]),
};

/** For users who aren't signed in, the card names no account and can't check a balance. */
function bankAccountCard(origin: string, user?: User): Card {
  // The empty list makes the destructuring work without a user. A user who has no bank accounts
  // ends up the same way, with `account` undefined.
  const [account] = user?.records.bankAccounts ?? [];
  // The card has a dark background, so its title and description need a light colour.
  const white = { color: '#FFFFFF' };
  // The title falls back to the name of the kind if there is no account. `user && account && ...`
  // gives `undefined` if either is missing, so the description then has no action, and
  // `checkBalance` runs only with both.
  return card(account ? titleOf(account) : 'BANK_ACCOUNT_CARD', undefined, undefined, {
    viewType: 'BANK_ACCOUNT_CARD',
    icon: picture(origin, 'banks/sbi.webp', { width: 32, height: 32 }),
    next: button('Go', open, { buttonSize: 'SMALL' }),
    title: { value: richText(account ? titleOf(account) : 'BANK_ACCOUNT_CARD', { style: white }) },
    description: {
      value: richText('Check balance', { style: white }),
      action: user && account && checkBalance(user, account),
    },
    body: [{ title: richText('Savings account') }],
    tagValue: { text: 'Primary' },
    style: { backgroundColor: '#1D2939', alignItems: 'stretch', height: 176 },
  });
}

/**
 * Gives only the number of columns; callers spread the result and add the gaps they want, as in `{
 * ...grid(3), colGap: 12 }`.
 */
const grid = (numGridColumns: number): CardSummaryListData => ({
  orientation: 'GRID',
  numGridColumns,
});

/**
 * This is built while the module loads, so it may use only imports and constants declared above
 * it, such as `open`. Helpers declared as constants further down, such as `tag`, would throw here,
 * though the functions can use them because they run later.
 */
const choices: RichActionCard = {
  // The upper part of the card gets this width too, so that it lines up with the buttons.
  style: { width: '100%' },
  buttons: [button('Later', open, { buttonViewType: 'OUTLINE' }), button('Pay', open)],
};

/**
 * Gives several kinds the same content. `kind` is spread last, so its fields win over the ones set
 * here, which is how `choices` adds its buttons and style. The title is the name of the kind,
 * `cardType` if it is set and otherwise `viewType`: `{ viewType: 'ERROR_CARD' }` gives a card
 * titled ERROR_CARD.
 */
function sample(origin: string, kind: RichActionCard): Card {
  return card(kind.cardType ?? kind.viewType ?? '', 'Tap it to go on', open, {
    icon: bankPicture(origin),
    tagValue: { ...tag('New'), containerStyle: { marginLeft: 8, marginRight: 8 } },
    body: [{ title: richText('Account: 4521') }],
    next: button('Go', open, { buttonSize: 'SMALL' }),
    ...kind,
  });
}

/**
 * The whole card has no action, because the third argument of `card` is `undefined`; only the
 * footer has one.
 */
function keyValueCard(origin: string): Card {
  // Writes key and value as one text and makes the value bold through a range of positions. The 2
  // is the length of the colon and the space. For "Amount: ₹500", the range starts at 6 + 2 = 8
  // and ends at 8 + 4 = 12, the length of the whole text. If the separator changes, both positions
  // must change with it.
  const row = (key: string, value: string) => ({
    title: richText(`${key}: ${value}`, {
      style: { fontSize: 14, color: '#667085' },
      styles: [
        {
          startIndex: key.length + 2,
          endIndex: key.length + 2 + value.length,
          fontWeight: 'bold',
          fontSize: 14,
          color: '#1D2939',
        },
      ],
    }),
  });
  // The spread isn't deep: `style` replaces the whole `style` of the picture, if it has one, and
  // isn't merged with it.
  const details: RichActionCard = {
    cardType: 'KEY_VALUE_V2',
    orientation: 'LANDSCAPE',
    icon: { ...bankPicture(origin), style: { marginRight: 12 } },
    statusText: { value: richText('Pending', { textColor: '#B54708', style: { fontSize: 14 } }) },
    body: [row('Amount', '₹500'), row('From', 'Asha Rao')],
    footerCTA: {
      value: { title: richText('Ask again', { textColor: '#4D43FE' }) },
      action: action('DEV__SWITCH'),
    },
  };
  return card('Rent', 'Asked for today', undefined, details);
}

/**
 * The details repeat the title as rich text to give it large letters. `cards` calls this with a
 * short and a longer title, so both lengths can be compared.
 */
function scalableTitle(title: string): Card {
  return card(title, 'Every day another one', undefined, {
    cardType: 'SCALABLE_TITLE',
    title: {
      value: richText(title, { style: { fontSize: 32, lineHeight: 40, fontWeight: 'bold' } }),
    },
  });
}

/**
 * Only the button leads on from here; the card itself has no action.
 */
function announcement(origin: string): Card {
  return card('UPI Lite is here', 'Pay small amounts without a PIN', undefined, {
    cardType: 'ANNOUNCEMENT',
    icon: { ...bankPicture(origin), style: { marginRight: 12 } },
    next: button('Try it', open, { buttonSize: 'SMALL' }),
    style: { paddingTop: 12, paddingBottom: 12, gap: 8 },
  });
}

/**
 * The tag gets its colours from `style` and `textStyle` instead of the flat fields that `tag`
 * fills. The two colours are the same as there, so both ways of colouring should look alike.
 */
function titleTagCard(origin: string): Card {
  return card('Savings account', 'Ending 4521', undefined, {
    viewType: 'TITLE_TAG_VALUE',
    icon: bankPicture(origin),
    superTitle: richText('City Bank', { style: { fontSize: 14, lineHeight: 20 } }),
    tagValue: {
      text: 'Primary',
      style: { backgroundColor: '#D1FADF' },
      textStyle: { color: '#027A48' },
      containerStyle: { marginLeft: 8 },
    },
    next: button('Go', open, { buttonSize: 'SMALL' }),
  });
}

/**
 * The button in the tag has no action of its own. Its type is TOOLTIP, and the text to explain the
 * prize stands beside it in `tooltipText`. `tag` gives the text and colours, and the spread adds
 * these two fields.
 */
function winner(origin: string, name: string): Card {
  return card(name, undefined, undefined, {
    cardType: 'WINNER_LIST',
    icon: bankPicture(origin),
    superTitle: richText('₹1,000', { style: { fontSize: 20, lineHeight: 28 } }),
    tagValue: {
      ...tag('Weekly'),
      actionButton: button('Why?', undefined, { buttonViewType: 'TOOLTIP' }),
      tooltipText: 'Drawn among all who paid a bill in this week',
    },
    style: { paddingTop: 12, paddingBottom: 12, alignItems: 'stretch' },
  });
}

/**
 * `cards` passes this function straight to `map`, which also hands over the index, so a second
 * parameter added here would receive that number. The limit of one line keeps a long name from
 * making its cell taller than its neighbours.
 */
function payee(name: string): Card {
  const title = richText(name, { noOfLines: 1, style: { fontSize: 14, textAlign: 'center' } });
  return card(name, undefined, open, {
    cardType: 'VERTICAL_GRID_CARD',
    avatar: {},
    title: { value: title },
    style: { paddingLeft: 4, paddingRight: 4 },
  });
}

/**
 * The card and its button differ: a tap on the card has no action, and the button opens the demo
 * page.
 */
function verticalCard(origin: string): Card {
  return card('Get ₹50 back', 'On your first bill', undefined, {
    cardType: 'VERTICAL_GRID_CARD_V2',
    icon: { ...bankPicture(origin), style: { marginRight: 8 } },
    superTitle: richText('Bills', { style: { fontSize: 16, lineHeight: 24 } }),
    tagValue: tag('New'),
    next: button('Pay', open, { buttonSize: 'SMALL' }),
    style: { marginTop: 12, paddingTop: 16, paddingBottom: 16, alignItems: 'stretch', gap: 8 },
  });
}

function horizontalCard(origin: string): Card {
  // The figure goes into the title and its label into the smaller line below, so the first pair
  // reads "₹1,240" above "Saved".
  const pair = (title: string, subTitle: string) => ({
    title: richText(title, { style: { fontSize: 16, lineHeight: 24 } }),
    subTitle: richText(subTitle, { style: { fontSize: 12, lineHeight: 16 } }),
  });
  return card('', undefined, undefined, {
    cardType: 'HORIZONTAL_ACTION_CARD',
    icon: { ...bankPicture(origin), style: { marginRight: 8 } },
    superTitle: richText('Gold savings', { style: { fontSize: 16, lineHeight: 24 } }),
    body: [pair('₹1,240', 'Saved'), pair('0.2 g', 'Gold')],
    tagValue: tag('Active'),
    next: button('Add', open, { buttonSize: 'SMALL' }),
    style: { paddingTop: 16, paddingBottom: 16, alignItems: 'stretch', gap: 12 },
  });
}

/**
 * Here the card itself carries the action, since it has no button.
 */
function miniCard(origin: string, title: string): Card {
  return card(title, undefined, open, {
    viewType: 'GRID_MINI_CARD',
    icon: bankPicture(origin),
  });
}

/**
 * Both switches start as on. They differ only in title and `params`, which travel with the action:
 * the first sends an empty object, the second `refuse: true`.
 */
function toggle(title: string, params: Action['params']): Card {
  const value: ToggleCard = {
    type: 'RichCard',
    viewType: 'TOGGLE_CARD',
    title: { value: richText(title, { style: { color: '#1D2939', fontWeight: 'semibold' } }) },
    description: { value: richText('For bills below ₹500', { style: { fontSize: 14 } }) },
    toggleButton: {
      selected: { fallbackValue: true },
      selectedContentValue: {
        value: { disabled: false },
        action: action('DEV__SWITCH', { params }),
      },
    },
  };
  return { value };
}

/**
 * Whether the permission is granted is fixed by the caller and isn't asked of the phone. `cards`
 * passes false and then true, so both states stand next to each other.
 */
function permission(origin: string, isPermissionGranted: boolean): Card {
  const value: PermissionCard = {
    type: 'PermissionCard',
    viewType: 'PERMISSION_CARD',
    permissionType: 'SEND_SMS',
    isPermissionGranted,
    icon: bankPicture(origin),
    title: { value: richText('Send SMS', { style: { color: '#1D2939' } }) },
    description: { value: richText('To confirm your number') },
    tagValue: { text: 'Needed' },
    style: { flexDirection: 'row' },
  };
  return { value };
}

/**
 * Sets the colours as flat fields of the tag. Callers that need margins or a tooltip spread the
 * result and add them.
 */
const tag = (text: string): TagValue => ({
  text,
  textColor: '#027A48',
  backgroundColor: '#D1FADF',
});

function bankPicture(origin: string): ImageValue {
  return picture(origin, 'upi_accounts/base_bank.png', { width: 24, height: 24 });
}
