import type { RichTextRange } from '@/network/wire/RichTextValue';

export interface TextStretch {
  stretch: string;
  /** The style of the stretch; a plain one has none. */
  range?: RichTextRange;
}

/**
 * Cuts a text at its styled ranges. Every part of the text comes out exactly once, whatever the
 * ranges say.
 */
export function textStretches(text: string, ranges: readonly RichTextRange[]): TextStretch[] {
  const stretches: TextStretch[] = [];
  let cursor = 0;
  const take = (end: number, range?: RichTextRange) => {
    if (end > cursor) {
      stretches.push({ stretch: text.slice(cursor, end), range });
      cursor = end;
    }
  };
  for (const range of ranges) {
    if (range?.startIndex != null && range.endIndex != null) {
      take(Math.min(range.startIndex, text.length));
      take(Math.min(range.endIndex, text.length), range);
    }
  }
  take(text.length);
  return stretches;
}
