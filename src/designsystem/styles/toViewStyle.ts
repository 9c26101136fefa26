import type { ImageStyle, ViewStyle } from 'react-native';
import type { ServerViewStyle } from '@/network/wire/style';
import type { TesselDimension } from '../tokens/sizes';
import {
  across,
  boxSize,
  down,
  flex,
  lowerCaseText,
  number,
  numberOrShare,
  opacity,
  points,
  readStyle,
  text,
  unlessZero,
  type StyleReaders,
} from './styleReaders';

const readers: StyleReaders<ServerViewStyle> = {
  alignItems: lowerCaseText,
  backfaceVisibility: text,
  backgroundColor: text,
  borderBottomColor: text,
  borderColor: text,
  borderRadius: numberOrShare,
  borderTopLeftRadius: numberOrShare,
  borderTopRightRadius: numberOrShare,
  borderBottomLeftRadius: numberOrShare,
  borderBottomRightRadius: numberOrShare,
  borderStyle: text,
  borderWidth: points,
  position: text,
  left: unlessZero(numberOrShare),
  right: unlessZero(numberOrShare),
  top: unlessZero(numberOrShare),
  bottom: unlessZero(numberOrShare),
  paddingHorizontal: numberOrShare,
  minWidth: unlessZero(numberOrShare),
  minHeight: unlessZero(numberOrShare),
  display: text,
  flex,
  flexDirection: text,
  justifyContent: text,
  marginBottom: down,
  marginTop: down,
  marginLeft: across,
  marginRight: across,
  paddingBottom: down,
  paddingTop: down,
  paddingLeft: across,
  paddingRight: across,
  gap: down,
  opacity,
  elevation: unlessZero(number),
  width: boxSize,
  height: boxSize,
  maxWidth: boxSize,
  maxHeight: boxSize,
  flexWrap: text,
  alignSelf: text,
  shadowColor: text,
  shadowRadius: number,
  shadowOpacity: number,
  flexGrow: number,
  flexShrink: number,
};

/** A server style as the toolkit's views take it. */
export function toViewStyle(
  style: ServerViewStyle | null | undefined,
  scale: TesselDimension,
): ViewStyle {
  return style
    ? {
        ...readStyle(readers, style, scale),
        ...margins(style, scale),
        ...paddings(style, scale),
        ...shadowOffset(style),
      }
    : {};
}

function margins({ margin }: ServerViewStyle, scale: TesselDimension): ViewStyle | undefined {
  return number(margin) === undefined
    ? undefined
    : { marginHorizontal: across(margin, scale), marginVertical: down(margin, scale) };
}

/** Replaces a `paddingHorizontal` of the same style. */
function paddings({ padding }: ServerViewStyle, scale: TesselDimension): ViewStyle | undefined {
  return number(padding) === undefined
    ? undefined
    : { paddingHorizontal: across(padding, scale), paddingVertical: down(padding, scale) };
}

function shadowOffset(style: ServerViewStyle): ViewStyle | undefined {
  const height = number(style.shadowOffsetHeight);
  const width = number(style.shadowOffsetWidth);
  return height === undefined && width === undefined
    ? undefined
    : { shadowOffset: { height: height ?? 0, width: width ?? 0 } };
}

const iconReaders: StyleReaders<ServerViewStyle> = {
  marginLeft: across,
  marginRight: across,
  marginTop: down,
  marginBottom: down,
};

/** What an icon drawn in place of a picture takes of the picture's server style: its margins. */
export function toImageStyle(
  style: ServerViewStyle | null | undefined,
  scale: TesselDimension,
): ImageStyle {
  return style ? readStyle(iconReaders, style, scale) : {};
}

/** The keys that take words and colours. A server may write them in capitals. */
const words =
  /Color$|^(color$|align|justify|flexDirection$|flexWrap$|position$|display$|overflow$|borderStyle$|backface|text|fontStyle$)/;

/**
 * A style that the toolkit can draw. Converted styles pass as they are; some records come with the
 * server's own style, whose sizes stay unscaled and whose texts are read.
 */
export function drawableStyle(style: object | null | undefined): ViewStyle {
  const result: Record<string, unknown> = {};
  for (const [key, given] of Object.entries(style ?? {})) {
    const value = typeof given === 'string' ? readText(key, given) : given;
    if (value == null || Number.isNaN(value)) {
      continue;
    }
    if (key === 'padding') {
      // Else paddings that a view starts with would win over it.
      result.paddingHorizontal = value;
      result.paddingVertical = value;
    } else {
      result[key] = key === 'flex' ? flex(value) : value;
    }
  }
  return result;
}

function readText(key: string, value: string): unknown {
  if (words.test(key)) {
    return lowerCaseText(value);
  }
  if (key === 'opacity') {
    return opacity(value);
  }
  return key === 'borderWidth' ? points(value) : numberOrShare(value);
}
