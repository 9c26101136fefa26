import { sameText } from '@/platform/text/sameText';

/** A length in design units, or a text such as "50%", "120" or, for borders, "2px". */
type Length = number | string;

/** The font weights in server styles. Those of the design system are in tokens/typography. */
export const FontWeight = sameText('normal', 'medium', 'semibold', 'bold');

export type FontWeight = keyof typeof FontWeight;

export const TextDecorationStyle = sameText('line_through', 'underline', 'underline_line_through');

export type TextDecorationStyle = keyof typeof TextDecorationStyle;

export const TextAlign = sameText('auto', 'left', 'right', 'center');

export type TextAlign = keyof typeof TextAlign;

/** The text styles that the app supports. The server may send others. */
export interface ServerTextStyle {
  color?: string;
  fontSize?: number;
  fontWeight?: FontWeight;
  lineHeight?: number;
  textAlign?: TextAlign;
  textDecorationLine?: TextDecorationStyle;
  /** Horizontal offset, vertical offset, blur radius and colour, as in "1px 2px 3px #000000". */
  textShadow?: string;
  letterSpacing?: number;
  flexGrow?: number;
  flexShrink?: number;
  paddingTop?: number;
  paddingBottom?: number;
}

/** The box styles that the app supports. The server may send others. */
export interface ServerViewStyle {
  display?: 'flex' | 'none';
  position?: 'absolute' | 'relative';
  left?: Length;
  right?: Length;
  top?: Length;
  bottom?: Length;
  flex?: number;
  flexGrow?: number;
  flexShrink?: number;
  flexDirection?: 'row' | 'column' | 'row-reverse' | 'column-reverse';
  flexWrap?: 'wrap' | 'nowrap' | 'wrap-reverse';
  justifyContent?: string;
  /** In upper or lower case. */
  alignItems?: string;
  alignSelf?: string;
  gap?: number;
  width?: Length;
  height?: Length;
  minWidth?: Length;
  minHeight?: Length;
  maxWidth?: Length;
  maxHeight?: Length;
  margin?: number;
  marginTop?: number;
  marginBottom?: number;
  marginLeft?: number;
  marginRight?: number;
  padding?: number;
  paddingHorizontal?: number;
  paddingTop?: number;
  paddingBottom?: number;
  paddingLeft?: number;
  paddingRight?: number;
  backgroundColor?: string;
  backfaceVisibility?: 'visible' | 'hidden';
  borderColor?: string;
  borderBottomColor?: string;
  borderStyle?: 'solid' | 'dotted' | 'dashed';
  borderWidth?: Length;
  borderRadius?: number;
  borderTopLeftRadius?: number;
  borderTopRightRadius?: number;
  borderBottomLeftRadius?: number;
  borderBottomRightRadius?: number;
  /** For example 0.4, "0.4" or "40%". */
  opacity?: Length;
  elevation?: number;
  shadowColor?: string;
  shadowRadius?: number;
  shadowOpacity?: number;
  shadowOffsetWidth?: number;
  shadowOffsetHeight?: number;
}

/** The shimmering placeholder that is shown while a page loads. */
export interface ShimmerProps {
  shimmerWidth?: number;
  shimmerHeight?: number;
  shimmerStyle?: ServerViewStyle;
  /** If `true`, the value is shown even while the page loads. */
  visible?: boolean;
}
