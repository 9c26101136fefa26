import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { Slot, SlotLayoutParams } from '@/network/wire/page';
import type {
  ButtonValue,
  HeaderValue,
  ImageValue,
  RenderableComponent,
  RichTextValue,
} from '@/network/wire/value';
import type {
  ButtonListData,
  CardSummaryListData,
  PageTitleData,
  RichTextTitleData,
  Widget,
} from '@/network/wire/widget';
import { slot, widget } from './page.ts';

/** The heading of a page, with an optional line below it. */
export function titleSlot(title: string, subtitle?: string): Slot {
  const data: PageTitleData = {
    pageTitle: {
      value: {
        type: 'HeaderValue',
        titleValue: {
          text: title,
          style: { fontSize: 24, lineHeight: 32, fontWeight: 'bold', color: '#1D2939' },
        },
        subTitleValue: subtitle === undefined ? undefined : richText(subtitle, { style: body }),
      },
    },
  };
  return slot('title', widget('PAGE_TITLE', data));
}

/** Texts without a size from the server would not grow with the window, as all others do. */
const body = { fontSize: 16, lineHeight: 22 };

/** A slot with texts, one below the other. */
export function textSlot(elementId: string, ...texts: string[]): Slot {
  const data: RichTextTitleData = {
    orientation: 'PORTRAIT',
    renderableComponents: texts.map((text) => ({ value: richText(text, { style: body }) })),
  };
  return slot(elementId, widget('RICH_TEXT_TITLE', data));
}

export type Button = RenderableComponent<ButtonValue>;

/** A button. It is solid unless `options` name another `buttonViewType`. */
export function button(title: string, action?: Action, options: ButtonValue = {}): Button {
  return { value: { buttonViewType: 'SOLID', title, ...options }, action };
}

export function buttonSlot(
  elementId: string,
  buttonList: Button[],
  layoutParams?: SlotLayoutParams,
): Slot {
  const data: ButtonListData = { buttonList };
  return slot(elementId, widget('BUTTON_LIST_WIDGET', data), layoutParams);
}

export type Card = RenderableComponent<RichCard>;

/** A white card with a title, a line below it, and whatever the options add. */
export function card(
  title: string,
  description?: string,
  action?: Action,
  options: RichCard = {},
): Card {
  return {
    value: {
      type: 'RichCard',
      viewType: 'RICH_CARD',
      orientation: 'LANDSCAPE',
      title: {
        value: richText(title, {
          style: { fontSize: 16, lineHeight: 24, color: '#1D2939', fontWeight: 'semibold' },
        }),
      },
      description:
        description === undefined
          ? undefined
          : { value: richText(description, { style: { fontSize: 14, lineHeight: 20 } }) },
      ...options,
      style: {
        backgroundColor: '#FFFFFF',
        borderColor: '#EAECF0',
        borderWidth: 1,
        borderRadius: 16,
        paddingLeft: 16,
        paddingRight: 16,
        marginBottom: 12,
        alignItems: 'center',
        ...options.style,
      },
    },
    action,
  };
}

/** Options for a card that shows an amount of money at its right edge. */
export const amountAtEnd = (sum: string, color = '#1D2939'): RichCard => ({
  // Only a card without an orientation shows the amount at its right edge.
  orientation: undefined,
  subStatusText: {
    value: richText(sum, {
      textColor: color,
      style: { fontSize: 16, lineHeight: 24, fontWeight: 'semibold' },
    }),
  },
});

/** A slot with a list of cards. The options can add a header, or make it a strip or a grid. */
export function cardSlot(elementId: string, cards: Card[], options?: CardListOptions): Slot {
  return slot(elementId, cardList(cards, options));
}

type CardListOptions = CardSummaryListData & Pick<Widget, 'header'>;

export function cardList(
  cards: Card[],
  { header, ...layout }: CardListOptions = {},
): Widget<object> {
  const data: CardSummaryListData = {
    orientation: 'PORTRAIT',
    renderableComponents: cards,
    ...layout,
  };
  return widget('CARD_SUMMARY_LIST', data, { header });
}

/** The heading of one widget. */
export function header(title: string, options: HeaderValue = {}): Widget['header'] {
  const style = { fontSize: 18, lineHeight: 26, fontWeight: 'semibold', color: '#1D2939' } as const;
  return {
    value: {
      type: 'HeaderValue',
      titleValue: { text: title, style },
      style: { marginBottom: 12 },
      ...options,
    },
  };
}

export function richText(text: string, options: Omit<RichTextValue, 'text'> = {}): RichTextValue {
  return { type: 'RichTextValue', text, ...options };
}

/** A picture from this server. For many paths the app shows its own drawing or file instead. */
export function picture(
  origin: string,
  path: string,
  options: Omit<ImageValue, 'source'> = {},
): ImageValue {
  return { type: 'ImageValue', source: `${origin}/kv-payments/images/${path}`, ...options };
}

/** A picture in the size of the icons in bars and cards. */
export const iconPicture = (origin: string, path: string): ImageValue =>
  picture(origin, path, { width: 24, height: 24 });

/**
 * An avatar for a person on the home page. The text decides the colour, and the people whom the app
 * itself adds to that page have only their initial as a text.
 */
export const homeAvatar = (name: string) => ({ charToShow: Array.from(name)[0]?.toUpperCase() });
