import { StyleSheet, type StyleProp, type TextStyle } from 'react-native';
import type { RichTextValue } from '@/network/wire/RichTextValue';
import { drawableStyle } from '../styles/drawableStyle';
import { tesselPalette } from '../tokens/tesselPalette';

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
