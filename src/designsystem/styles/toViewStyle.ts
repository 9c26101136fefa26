import type { ViewStyle } from 'react-native';
import type { ServerViewStyle } from '@/network/wire/ServerStyle';
import type { TesselDimension } from '../tokens/tesselDimension';
import { readStyle, type StyleReaders } from './readStyle';
import {
  across,
  boxSize,
  down,
  flex,
  lowerCaseText,
  number,
  numberOrShare,
  opacity,
  text,
  unlessZero,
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
  borderWidth: number,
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
