/*
 * Turns a text style from the server into one for React Native's `Text`. `toTextStyle` merges
 * three sources: `face` picks the font from the weight, `readStyle` applies the table `readers`,
 * and `textShadow` splits one string into three properties. The tables are constants, and no state
 * is kept between calls.
 */
import type { TextStyle } from 'react-native';
import type { FontWeight, ServerTextStyle, TextDecorationStyle } from '@/network/wire/style';
import { ownEntry } from '@/platform/json';
import type { TesselDimension } from '../tokens/sizes';
import {
  horizontalSize,
  number,
  readStyle,
  text,
  verticalSize,
  type StyleReaders,
} from './styleReaders';

const readers: StyleReaders<ServerTextStyle> = {
  color: text,
  fontSize: horizontalSize,
  lineHeight: horizontalSize,
  textAlign: text,
  textDecorationLine: decorationLine,
  letterSpacing: number,
  flexGrow: number,
  flexShrink: number,
  paddingBottom: verticalSize,
  paddingTop: verticalSize,
};

/**
 * Converts a server style for React Native's text. The result always names one of the app's fonts.
 */
export function toTextStyle(
  style: ServerTextStyle | null | undefined,
  scale: TesselDimension,
  isIOS: boolean,
): TextStyle {
  // `readers` has no entry for `fontWeight` or `textShadow`, so a change to either belongs in
  // `face` or `textShadow`.
  return style
    ? {
        ...face(style.fontWeight, isIOS),
        ...readStyle(readers, style, scale),
        ...textShadow(style.textShadow),
      }
    : {};
}

const faces: Record<FontWeight, TextStyle> = {
  normal: { fontFamily: 'AnekLatin-Regular', fontWeight: '400' },
  medium: { fontFamily: 'AnekLatin-Medium', fontWeight: '500' },
  semibold: { fontFamily: 'AnekLatin-SemiBold', fontWeight: '600' },
  bold: { fontFamily: 'AnekLatin-Bold' },
};

function face(weight: unknown, isIOS: boolean): TextStyle {
  const known = ownEntry(faces, String(weight));
  // On iOS the weight "bold" gives 'AnekLatin-Bold' with '700', elsewhere the font alone. The
  // entry is copied, so the shared table stays unchanged.
  if (known === faces.bold && isIOS) {
    return { ...known, fontWeight: '700' };
  }
  // A missing weight ends here too: `String(undefined)` is "undefined", which is no key of
  // `faces`.
  return known ?? { fontFamily: 'AnekLatin-Regular' };
}

const decorationLines: Record<TextDecorationStyle, string> = {
  line_through: 'line-through',
  underline: 'underline',
  underline_line_through: 'underline line-through',
};

function decorationLine(value: unknown): string | undefined {
  return ownEntry(decorationLines, String(value));
}

/** Reads a shadow such as "1px 2px 3px #000000". The colour may contain spaces. */
function textShadow(value: unknown): TextStyle | undefined {
  // For "1px 2px 3px rgb(0, 0, 0)", `color` holds "rgb(0,", "0," and "0)", which are joined with
  // spaces again below.
  const [x, y, blur, ...color] = text(value)?.trim().split(/\s+/) ?? [];
  const [width, height, textShadowRadius] = [number(x), number(y), number(blur)];
  if (
    width === undefined ||
    height === undefined ||
    textShadowRadius === undefined ||
    color.length === 0
  ) {
    // Spreading undefined adds no keys, so an incomplete shadow leaves the rest of the style
    // intact.
    return undefined;
  }
  return {
    textShadowOffset: { width, height },
    textShadowColor: color.join(' '),
    textShadowRadius,
  };
}
