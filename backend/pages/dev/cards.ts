import type { RichActionCard } from '@/network/wire/card';
import type { PageSource } from '../../answers/sources.ts';
import { navigate } from '../../builders/action.ts';
import { neverCopied, page } from '../../builders/page.ts';
import { button, card, cardSlot, picture, richText, type Card } from '../../builders/widgets.ts';
import type { User } from '../../session/users.ts';
import { checkBalance, titleOf } from '../bankAccounts.ts';

const viewTypes = [
  'RICH_CARD',
  'PERMISSION_CARD',
  'RICH_ACTION_CARD',
  'TOGGLE_CARD',
  'GRID_MINI_CARD',
  'TITLE_TAG_VALUE',
  'VERTICAL_CARD',
];

const cardTypes = [
  'KEY_VALUE_V2',
  'SCALABLE_TITLE',
  'ANNOUNCEMENT',
  'VERTICAL_GRID_CARD',
  'VERTICAL_GRID_CARD_V2',
  'HORIZONTAL_ACTION_CARD',
  'WINNER_LIST',
];

const liteTypes = ['BALANCE_CARD', 'UPI_LITE_PROFILE', 'UPI_LITE_CHECK_BALANCE', 'UPI_LITE_HOME'];

const open = navigate('/demo/two');

/** One card of each kind, all with the same content. */
export const cards: PageSource = {
  open: true,
  answer: ({ origin, user }) =>
    page(
      { pn: 'DevCards', pgid: 'dev_cards' },
      [
        cardSlot('bank-account', [bankAccountCard(origin, user)]),
        cardSlot(
          'view-types',
          // A width of its own keeps the upper part of the card with buttons in line.
          viewTypes.map((viewType) => sample(origin, { viewType, style: { width: '100%' } })),
        ),
        ...[cardTypes, liteTypes].map((types, index) =>
          cardSlot(
            `card-types-${index}`,
            types.map((cardType) => sample(origin, { cardType })),
          ),
        ),
      ],
      // Each copy of a balance check can be used once.
      { pageTitle: 'Cards', ...neverCopied },
    ),
};

/** Stands alone because it takes the header of its page away. */
export const errorCard: PageSource = {
  open: true,
  answer: ({ origin }) =>
    page({ pn: 'DevErrorCard', pgid: 'dev_error_card' }, [
      cardSlot('card', [sample(origin, { viewType: 'ERROR_CARD' })]),
    ]),
};

/** Signed out there is no account whose balance could be checked. */
function bankAccountCard(origin: string, user?: User): Card {
  const [account] = user?.records.bankAccounts ?? [];
  const white = { color: '#FFFFFF' };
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

function sample(origin: string, kind: RichActionCard): Card {
  return card(kind.cardType ?? kind.viewType ?? '', 'Tap it to go on', open, {
    icon: picture(origin, 'upi_accounts/base_bank.png', { width: 24, height: 24 }),
    tagValue: {
      text: 'New',
      textColor: '#027A48',
      backgroundColor: '#D1FADF',
      containerStyle: { marginLeft: 8, marginRight: 8 },
    },
    body: [{ title: richText('Account: 4521') }],
    next: button('Go', open, { buttonSize: 'SMALL' }),
    buttons: [button('Later', open, { buttonViewType: 'OUTLINE' }), button('Pay', open)],
    ...kind,
  });
}
