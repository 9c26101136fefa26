/*
 * Lists sample pictures for a gallery, pairing a name and a record with a function that draws it.
 * The samples are built from one 48 by 48 bank picture, so an entry states only where it differs,
 * and a change to that picture reaches all of them. The badge and avatar entries loop over the
 * known positions, shapes and sizes, so a newly added one is drawn without an edit here.
 */
import { StyleSheet, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import {
  ChildImagePosition,
  type ContainerImageValue,
  type ImageValue,
} from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import { ContainerViewType, IconSize } from '../avatar/avatar';
import { TesselImageComponent } from './ImageComponent';
import { ImageComponentResolve } from './ImageComponentResolve';

function picture(name: string, record: ImageValue): GalleryEntry {
  return { name, record, draw: () => <TesselImageComponent value={record} /> };
}

const bank: ImageValue = {
  type: 'ImageValue',
  source: staticImage('banks/hdfc.webp'),
  alternateText: 'Bank logo',
  width: 48,
  height: 48,
};
const badge: ImageValue = {
  ...bank,
  source: staticImage('transaction/check_verified.png'),
  width: 16,
  height: 16,
};
/**
 * At BOTTOM_RIGHT the badge, 16 wide and high, is moved by 0.22 × 16 = 3.52 to the right and down,
 * so it hangs over the corner.
 */
const withBadge: ContainerImageValue = {
  type: 'ContainerImageValue',
  baseImage: bank,
  childImage: badge,
  childImagePosition: 'BOTTOM_RIGHT',
};

export const gallery: GalleryEntry[] = [
  picture('Icon in place of a picture', {
    ...bank,
    source: staticImage('app/search.png'),
    alternateText: 'Search',
  }),
  picture('Picture that the app brings', bank),
  picture('Remote picture, with a style', {
    ...bank,
    source: staticImage('gallery/green_pink_cube.png'),
    width: 120,
    style: { borderRadius: 12, borderWidth: 1, borderColor: '#D0D5DD', marginLeft: 16 },
  }),
  picture('Picture that cannot be loaded: its place stays empty', {
    ...bank,
    source: 'data:image/png,none',
  }),
  {
    name: 'Placeholder',
    record: bank,
    // No shimmer size is given, so the placeholder gets the 48 by 48 of the record.
    draw: () => (
      <TesselImageComponent value={bank} visible={false} shimmerStyle={{ borderRadius: 12 }} />
    ),
  },
  {
    name: `Badge: ${Object.keys(ChildImagePosition).join(', ')}`,
    record: withBadge,
    draw: () => (
      <View style={styles.row}>
        {Object.values(ChildImagePosition).map((childImagePosition) => (
          <View key={childImagePosition}>
            <ImageComponentResolve value={{ ...withBadge, childImagePosition }} />
          </View>
        ))}
      </View>
    ),
  },
  ...Object.values(ContainerViewType).map((containerViewType) => {
    // MEDIUM only completes the record that is listed. The drawing below replaces it with each
    // size in turn.
    const record: ImageValue = { ...bank, containerViewType, iconSize: 'MEDIUM' };
    return {
      name: `Avatar boxes: ${containerViewType}, ${Object.keys(IconSize).join(', ')}`,
      record,
      draw: () => (
        <View style={styles.row}>
          {Object.values(IconSize).map((iconSize) => (
            <ImageComponentResolve key={iconSize} value={{ ...record, iconSize }} />
          ))}
        </View>
      ),
    };
  }),
];

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 16 },
});
