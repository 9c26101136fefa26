import { StyleSheet, type StyleProp, type TextStyle } from 'react-native';
import type { RichTextRange, RichTextValue } from '@/network/wire/value';
import { drawableStyle } from '../styles/toViewStyle';
import { tesselPalette } from '../tokens/colors';

export interface TextSegment {
  segment: string;
  /** The style of the segment. Plain text has none. */
  range?: RichTextRange;
}

/**
 * Splits a text at its styled ranges. Each character is in exactly one segment, even if ranges
 * overlap or go beyond the text.
 */
export function splitAtRanges(text: string, ranges: readonly RichTextRange[]): TextSegment[] {
  const segments: TextSegment[] = [];
  let cursor = 0;
  const take = (end: number, range?: RichTextRange) => {
    if (end > cursor) {
      segments.push({ segment: text.slice(cursor, end), range });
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
  return segments;
}

/**
 * The style of a whole rich text. The server's style takes precedence over the caller's. The
 * caller's alignment is ignored even if the server's style has none.
 */
export function richTextStyle(
  value: RichTextValue | null | undefined,
  callerStyle: StyleProp<TextStyle>,
  typography: TextStyle,
  convertedStyle: TextStyle,
): TextStyle {
  return {
    // Without this, browsers would cut a long word, such as a UPI ID, instead of breaking it.
    minWidth: 0,
    color: value?.textColor || tesselPalette.color_gray_500,
    ...typography,
    ...(callerStyle ? StyleSheet.flatten(callerStyle) : unconverted(value, typography)),
    textAlign: value?.style?.textAlign,
    ...convertedStyle,
  };
}

/**
 * The server's style with the keys that the conversion drops, such as margins. They are not scaled.
 */
function unconverted(value: RichTextValue | null | undefined, { fontWeight }: TextStyle) {
  // Android doesn't know the server's names of font weights, and would fall back to its own font.
  return { ...drawableStyle(value?.style), fontWeight };
}
