/*
 * Supplies sample data for banners, a tile grid, a credit card, a plain card and videos. Each
 * entry maps sample names to widget data, from the usual case through long texts to missing
 * fields, and the shared builders make the pictures, buttons and cards. Most taps lead to the same
 * demo page through `open`. Layout parameters belong to a whole entry and not to a sample, so what
 * needs the full width is an entry of its own.
 */
import type {
  BannerWidgetData,
  BentoCard,
  BentoGridData,
  CardWidgetData,
  CreditCardWidgetData,
  VideoCardData,
} from '@/network/wire/showcase';
import { action, navigate } from '../../../builders/action.ts';
import { banner } from '../../../builders/banners.ts';
import { entry, longText, longTitle, wide, type WidgetEntry } from '../../../builders/samples.ts';
import { button, card, picture } from '../../../builders/widgets.ts';

const open = navigate('/demo/two');

const banners = entry<BannerWidgetData>('BANNER', 'Banner', ({ origin }) => {
  // The number picks the picture that is shared, which needn't be the one on show: in the usual
  // sample, banner 1 shares picture 12 and banner 2 shares picture 4.
  const share = (number: number) =>
    action('CLIENT_SHARE_IMAGE', {
      params: {
        dataAction: { shareContext: { image: banner(origin, number), text: { text: 'Look' } } },
      },
    });
  // With two columns, the three usual banners take two rows, and the last one stands alone. The
  // sample of one row sets the grid type itself and leaves out the number of columns.
  const grid = { bannerListViewType: 'GRID_LIST', numGridColumns: 2, gap: 8 };
  // The banners side by side name no view type and set their own size of 70 by 100. The incomplete
  // list has a banner without alternate text, an empty item, and an item with an action but no
  // picture.
  return {
    'As usual': {
      ...grid,
      renderableComponents: [
        { value: banner(origin, 1, { alternateText: 'Share this offer' }), action: share(12) },
        { value: banner(origin, 2, { alternateText: 'Share that offer' }), action: share(4) },
        { value: banner(origin, 3), action: open },
      ],
    },
    'Long texts': {
      ...grid,
      renderableComponents: [
        { value: banner(origin, 1, { alternateText: longTitle }), action: open },
      ],
    },
    'Side by side': {
      gap: 8,
      renderableComponents: [7, 8].map((number) => ({
        value: banner(origin, number, { width: 70, height: 100 }),
        action: open,
      })),
    },
    'A grid of one row': {
      bannerListViewType: 'GRID_LIST',
      gap: 8,
      renderableComponents: [4, 5, 6].map((number) => ({ value: banner(origin, number) })),
    },
    'Fields missing': {
      renderableComponents: [
        { value: banner(origin, 8, { alternateText: undefined }) },
        {},
        { action: open },
      ],
    },
    Empty: {},
  };
});

const wideBanner = entry<BannerWidgetData>(
  'BANNER',
  'Banner as wide as the screen',
  ({ origin }) => ({
    'As usual': {
      bannerListViewType: 'FULL_SCREEN',
      renderableComponents: [{ value: banner(origin, 10), action: open }],
    },
  }),
  { layoutParams: wide },
);

/**
 * The four numbers are the first row, the first column, the height in rows and the width in
 * columns, with rows and columns counted from zero. So [0, 0, 2, 1] begins in the top left corner
 * and is two rows high and one column wide. `rest` can't carry a span, so the tuple alone places
 * the tile.
 */
const tile = (
  [statingRow, statingCol, rowSpan, columnSpan]: readonly [number, number, number, number],
  rest: Omit<BentoCard, 'cardSpan'>,
): BentoCard => ({ cardSpan: { statingRow, statingCol, rowSpan, columnSpan }, ...rest });

const tiles = entry<BentoGridData>(
  'BENTO_WIDGET',
  'Tiles',
  ({ origin }) => {
    // The sample with missing fields copies this and changes only the source, so the type and the
    // alternate text remain.
    const animation = {
      type: 'LottieValue',
      source: 'BENTO_CARD_INIT',
      alternateText: 'Your score',
    };
    // The spans must fit these two rows and two columns. The usual tiles cover 2 + 1 + 1 = 4
    // cells, which fills the grid without overlap.
    const grid = { noOfRows: 2, noOfColumns: 2, gutter: 8 };
    // Among the incomplete tiles, one has no picture, one names an unknown animation, and one is
    // written without `tile` because it must have no span. The cell at row 1, column 0 is left
    // without a tile that claims it.
    return {
      'As usual': {
        ...grid,
        cardsData: [
          tile([0, 0, 2, 1], { value: animation, action: open }),
          tile([0, 1, 1, 1], { value: banner(origin, 4), action: open }),
          tile([1, 1, 1, 1], { value: banner(origin, 5), action: open }),
        ],
      },
      'Long texts': {
        ...grid,
        cardsData: [
          tile([0, 0, 1, 2], {
            value: banner(origin, 1, { alternateText: longTitle }),
            action: open,
          }),
        ],
      },
      'Fields missing': {
        ...grid,
        cardsData: [
          tile([0, 0, 1, 1], { action: open }),
          tile([0, 1, 1, 1], { value: { ...animation, source: 'UNKNOWN' } }),
          { value: banner(origin, 6) },
          tile([1, 1, 1, 1], { value: banner(origin, 6) }),
        ],
      },
      Empty: {},
    };
  },
  { layoutParams: wide, tracking: { ck: 'bento' } },
);

const creditCard = entry<CreditCardWidgetData>(
  'CREDIT_CARD_WIDGET',
  'Credit card',
  ({ origin }) => {
    const primaryImage = banner(origin, 11, { alternateText: 'Your card' });
    // The label goes only into the alternate text of the picture, so no visible title is sent with
    // it.
    const service = (alternateText: string, path: string) => ({
      value: picture(origin, path, { width: 40, height: 40, alternateText }),
      action: open,
    });
    // The list under the card takes pictures and cards alike, as both come as components of the
    // same `data`. The incomplete sample drops the main picture and the button, and puts an empty
    // component before a proper card.
    return {
      'As usual': {
        viewType: 'ACTIVE_CARD',
        primaryImage,
        cardActionButton: button('See details', open),
        subWidget: {
          data: {
            gap: 16,
            renderableComponents: [
              service('Statement', 'history_cashback.webp'),
              service('Banks', 'upi_accounts/base_bank.png'),
            ],
          },
        },
      },
      'Long texts': {
        viewType: 'ACTIVE_CARD',
        primaryImage,
        cardActionButton: button(longTitle, open),
        subWidget: { data: { renderableComponents: [card(longTitle, longText, open)] } },
      },
      'Fields missing': {
        viewType: 'ACTIVE_CARD',
        subWidget: { data: { renderableComponents: [{}, card('Only a card')] } },
      },
      Empty: {},
    };
  },
);

/**
 * The last argument of `card` adds the button, and undefined fills the place of the description.
 * The card and its button each carry their own action, here the same one.
 */
const oneCard = entry<CardWidgetData>('CARD_WIDGET', 'Card', () => ({
  'As usual': { card: card('Gold loan', 'From ₹10,000', open) },
  'Long texts': { card: card(longTitle, longText, open) },
  'With a button of its own': {
    card: card('Gold loan', undefined, open, { next: button('Apply', open) }),
  },
  'Fields missing': { card: { value: { viewType: 'RICH_CARD' } } },
  Empty: {},
}));

/**
 * The data holds only video ids, so no `origin` is needed. The incomplete list puts a complete
 * video last, after an empty item and one without an id.
 */
const videos = entry<VideoCardData>('VIDEO_CARD', 'Videos', () => ({
  'As usual': {
    renderableComponents: ['A1', 'B2'].map((videoId) => ({ value: { video: { videoId } } })),
  },
  'Fields missing': {
    renderableComponents: [{}, { value: { video: {} } }, { value: { video: { videoId: 'C3' } } }],
  },
  Empty: {},
}));

/** Widgets that present something with pictures, films and cards. */
export const showcase: readonly WidgetEntry[] = [
  banners,
  wideBanner,
  tiles,
  creditCard,
  oneCard,
  videos,
];
