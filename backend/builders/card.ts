import type { Action } from '@/network/wire/Action';
import type { CardSummaryListData } from '@/network/wire/CardSummaryListData';
import type { RichCard } from '@/network/wire/CardValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import type { Slot } from '@/network/wire/Slot';
import type { Widget } from '@/network/wire/Widget';
import { richText } from './richText.ts';
import { slot } from './slot.ts';
import { widget } from './widget.ts';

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
      title: { value: richText(title, { style: { color: '#1D2939', fontWeight: 'semibold' } }) },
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

/** A list of cards; the options add a header or lay it out as a strip or a grid. */
export function cardSlot(
  elementId: string,
  cards: Card[],
  { header, ...layout }: CardSummaryListData & Pick<Widget, 'header'> = {},
): Slot {
  const data: CardSummaryListData = {
    orientation: 'PORTRAIT',
    renderableComponents: cards,
    ...layout,
  };
  return slot(elementId, widget('CARD_SUMMARY_LIST', data, { header }));
}
