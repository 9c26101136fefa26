import type { ImageStyle } from 'react-native';
import type { ServerViewStyle } from '@/network/wire/ServerStyle';
import type { TesselDimension } from '../tokens/tesselDimension';
import { readStyle, type StyleReaders } from './readStyle';
import { across, down } from './styleReaders';

const readers: StyleReaders<ServerViewStyle> = {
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
  return style ? readStyle(readers, style, scale) : {};
}
