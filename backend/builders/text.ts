import type { PageTitleData } from '@/network/wire/PageTitleData';
import type { RichTextTitleData } from '@/network/wire/RichTextTitleData';
import type { Slot } from '@/network/wire/Slot';
import { richText } from './richText.ts';
import { slot } from './slot.ts';
import { widget } from './widget.ts';

/** The heading of a page, with a line below it. */
export function titleSlot(title: string, subtitle?: string): Slot {
  const data: PageTitleData = {
    pageTitle: {
      value: {
        type: 'HeaderValue',
        titleValue: {
          text: title,
          style: { fontSize: 24, lineHeight: 32, fontWeight: 'bold', color: '#1D2939' },
        },
        subTitleValue: subtitle === undefined ? undefined : richText(subtitle),
      },
    },
  };
  return slot('title', widget('PAGE_TITLE', data));
}

/** Texts below each other. */
export function textSlot(elementId: string, ...texts: string[]): Slot {
  const data: RichTextTitleData = {
    orientation: 'PORTRAIT',
    renderableComponents: texts.map((text) => ({ value: richText(text) })),
  };
  return slot(elementId, widget('RICH_TEXT_TITLE', data));
}
