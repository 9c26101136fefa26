import { navigate } from '../../builders/action.ts';
import { button } from '../../builders/button.ts';
import { card, cardSlot, type Card } from '../../builders/card.ts';
import { header } from '../../builders/header.ts';
import { page } from '../../builders/page.ts';
import { picture } from '../../builders/picture.ts';
import { richText } from '../../builders/richText.ts';
import type { PageSource } from '../PageSource.ts';
import type { RichActionCard } from '@/network/wire/CardValue';

const cardTypes = [
  'KEY_VALUE_V2',
  'SCALABLE_TITLE',
  'ANNOUNCEMENT',
  'VERTICAL_GRID_CARD',
  'VERTICAL_GRID_CARD_V2',
  'HORIZONTAL_ACTION_CARD',
  'WINNER_LIST',
  'BALANCE_CARD',
  'UPI_LITE_PROFILE',
  'UPI_LITE_CHECK_BALANCE',
  'UPI_LITE_HOME',
];

const viewTypes = [
  'RICH_CARD',
  'PERMISSION_CARD',
  'RICH_ACTION_CARD',
  'TOGGLE_CARD',
  'ERROR_CARD',
  'BANK_ACCOUNT_CARD',
  'GRID_MINI_CARD',
  'TITLE_TAG_VALUE',
  'VERTICAL_CARD',
];

const open = navigate('/demo/two');

/** One card of each kind, all with the same content. */
export const cards: PageSource = {
  open: true,
  answer: ({ origin }) => {
    const sample = (kind: string, options: RichActionCard): Card =>
      card(kind, 'Tap it to go on', open, { ...content(origin), ...options });
    return page(
      { pn: 'DevCards', pgid: 'dev_cards' },
      [
        cardSlot(
          'view-types',
          viewTypes.map((viewType) => sample(viewType, { viewType })),
          { header: header('By view type') },
        ),
        cardSlot(
          'card-types',
          cardTypes.map((cardType) => sample(cardType, { cardType })),
          { header: header('By card type') },
        ),
      ],
      { pageTitle: 'Cards' },
    );
  },
};

function content(origin: string): RichActionCard {
  return {
    icon: picture(origin, 'upi_accounts/base_bank.png', { width: 24, height: 24 }),
    tagValue: { text: 'New', textColor: '#027A48', backgroundColor: '#D1FADF' },
    body: [{ title: richText('Account: 4521') }],
    next: button('Go', open, { buttonSize: 'SMALL' }),
    buttons: [button('Later', open, { buttonViewType: 'OUTLINE' }), button('Pay', open)],
  };
}
