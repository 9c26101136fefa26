import type { RichActionCard } from '@/network/wire/card';
import type { PageSource } from '../../answers/sources.ts';
import { navigate } from '../../builders/action.ts';
import { page } from '../../builders/page.ts';
import { button, card, cardSlot, picture, richText, type Card } from '../../builders/widgets.ts';

const viewTypes = [
  'RICH_CARD',
  'PERMISSION_CARD',
  'RICH_ACTION_CARD',
  'TOGGLE_CARD',
  'BANK_ACCOUNT_CARD',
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
  answer: ({ origin }) =>
    page(
      { pn: 'DevCards', pgid: 'dev_cards' },
      [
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
      { pageTitle: 'Cards' },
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
