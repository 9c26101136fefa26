import type { ImageStyle, ViewStyle } from 'react-native';
import type { ServerViewStyle } from '@/network/wire/style';
import type { TesselDimension } from '../tokens/sizes';
import {
  boxSize,
  flex,
  horizontalSize,
  lowerCaseText,
  number,
  numberOrPercentage,
  opacity,
  points,
  readStyle,
  text,
  unlessZero,
  verticalSize,
  type StyleReaders,
} from './styleReaders';

const readers: StyleReaders<ServerViewStyle> = {
  alignItems: lowerCaseText,
  backfaceVisibility: text,
  backgroundColor: text,
  borderBottomColor: text,
  borderColor: text,
  borderRadius: numberOrPercentage,
  borderTopLeftRadius: numberOrPercentage,
  borderTopRightRadius: numberOrPercentage,
  borderBottomLeftRadius: numberOrPercentage,
  borderBottomRightRadius: numberOrPercentage,
  borderStyle: text,
  borderWidth: points,
  position: text,
  left: unlessZero(numberOrPercentage),
  right: unlessZero(numberOrPercentage),
  top: unlessZero(numberOrPercentage),
  bottom: unlessZero(numberOrPercentage),
  paddingHorizontal: numberOrPercentage,
  minWidth: unlessZero(numberOrPercentage),
  minHeight: unlessZero(numberOrPercentage),
  display: text,
  flex,
  flexDirection: text,
  justifyContent: text,
  marginBottom: verticalSize,
  marginTop: verticalSize,
  marginLeft: horizontalSize,
  marginRight: horizontalSize,
  paddingBottom: verticalSize,
  paddingTop: verticalSize,
  paddingLeft: horizontalSize,
  paddingRight: horizontalSize,
  gap: verticalSize,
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

/** Converts a server style for React Native's views. */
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
    : {
        marginHorizontal: horizontalSize(margin, scale),
        marginVertical: verticalSize(margin, scale),
      };
}

/** `padding` takes precedence over a `paddingHorizontal` in the same style. */
function paddings({ padding }: ServerViewStyle, scale: TesselDimension): ViewStyle | undefined {
  return number(padding) === undefined
    ? undefined
    : {
        paddingHorizontal: horizontalSize(padding, scale),
        paddingVertical: verticalSize(padding, scale),
      };
}

function shadowOffset(style: ServerViewStyle): ViewStyle | undefined {
  const height = number(style.shadowOffsetHeight);
  const width = number(style.shadowOffsetWidth);
  return height === undefined && width === undefined
    ? undefined
    : { shadowOffset: { height: height ?? 0, width: width ?? 0 } };
}

const iconReaders: StyleReaders<ServerViewStyle> = {
  marginLeft: horizontalSize,
  marginRight: horizontalSize,
  marginTop: verticalSize,
  marginBottom: verticalSize,
};

/** Converts a picture's style for an icon that replaces the picture. Only the margins are kept. */
export function toImageStyle(
  style: ServerViewStyle | null | undefined,
  scale: TesselDimension,
): ImageStyle {
  return style ? readStyle(iconReaders, style, scale) : {};
}

/** Matches the keys whose values are words or colours. The server may write these in capitals. */
const wordKeys =
  /Color$|^(color$|align|justify|flexDirection$|flexWrap$|position$|display$|overflow$|borderStyle$|backface|text|fontStyle$)/;

/**
 * Makes sure that React Native can draw a style. A converted style stays as it is. Some records
 * still have the style that the server sent: texts such as "8px" are converted, but sizes are not
 * scaled.
 */
export function drawableStyle(style: object | null | undefined): ViewStyle {
  const result: Record<string, unknown> = {};
  for (const [key, given] of Object.entries(style ?? {})) {
    const value = typeof given === 'string' ? readText(key, given) : given;
    if (value == null || Number.isNaN(value)) {
      continue;
    }
    if (key === 'padding') {
      // `padding` itself would lose to the more specific paddings that a view has by default.
      result.paddingHorizontal = value;
      result.paddingVertical = value;
    } else {
      result[key] = key === 'flex' ? flex(value) : value;
    }
  }
  return result;
}

function readText(key: string, value: string): unknown {
  if (wordKeys.test(key)) {
    return lowerCaseText(value);
  }
  if (key === 'opacity') {
    return opacity(value);
  }
  return key === 'borderWidth' ? points(value) : numberOrPercentage(value);
}
