import { StyleSheet, type StyleProp, type TextStyle } from 'react-native';
import type { RichTextRange, RichTextValue } from '@/network/wire/value';
import { drawableStyle } from '../styles/toViewStyle';
import { tesselPalette } from '../tokens/colors';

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

/**
 * The style of a whole rich text. The server's style lies over the caller's, and without an
 * alignment of its own it takes the caller's away.
 */
export function richTextStyle(
  value: RichTextValue | null | undefined,
  callerStyle: StyleProp<TextStyle>,
  typography: TextStyle,
  convertedStyle: TextStyle,
): TextStyle {
  return {
    // Else a browser would not break a long word, such as a UPI ID, and cut it.
    minWidth: 0,
    color: value?.textColor || tesselPalette.color_gray_500,
    ...typography,
    ...(callerStyle ? StyleSheet.flatten(callerStyle) : unconverted(value, typography)),
    textAlign: value?.style?.textAlign,
    ...convertedStyle,
  };
}

/** So that keys which the conversion drops, such as margins, reach the text after all, unscaled. */
function unconverted(value: RichTextValue | null | undefined, { fontWeight }: TextStyle) {
  // Android knows no face by the server's names of weights and would fall back to its own typeface.
  return { ...drawableStyle(value?.style), fontWeight };
}
