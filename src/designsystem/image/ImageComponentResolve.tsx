import { StyleSheet, View } from 'react-native';
import type { ContainerImageValue, ImageValue } from '@/network/wire/ImageValue';
import { ownEntry } from '@/platform/json/ownEntry';
import { avatarStyles } from '../avatar/avatarStyles';
import { tesselDimension } from '../tokens/tesselDimension';
import { ContainerImageComponent } from './ContainerImageComponent';
import { TesselImageComponent, type TesselImageProps } from './TesselImageComponent';

interface Props extends Pick<
  TesselImageProps,
  'style' | 'shimmerWidth' | 'shimmerHeight' | 'shimmerStyle' | 'visible'
> {
  value?: ImageValue | ContainerImageValue | null;
}

/** Draws a picture with or without a badge, in the box of an avatar where its value asks for one. */
export function ImageComponentResolve({ value, style, shimmerStyle, ...shimmer }: Props) {
  if (!value) {
    return null;
  }
  if (hasBadge(value)) {
    return (
      <View style={[styles.centred, styles.filling]}>
        <ContainerImageComponent value={value} />
      </View>
    );
  }
  const box = avatarBox(value);
  return (
    <TesselImageComponent
      {...shimmer}
      value={value}
      resizeMode="contain"
      style={[box && styles.centred, style, box]}
      shimmerStyle={[styles.placeholder, shimmerStyle]}
    />
  );
}

function hasBadge(value: ImageValue | ContainerImageValue): value is ContainerImageValue {
  return value.type === 'ContainerImageValue';
}

function avatarBox({ containerViewType, iconSize }: ImageValue) {
  const sizes = ownEntry(avatarStyles, containerViewType ?? '');
  return sizes && ownEntry(sizes, iconSize ?? '');
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  filling: { flex: 1 },
  placeholder: {
    marginRight: tesselDimension.normalizeHorizontal(20),
    marginLeft: tesselDimension.normalizeHorizontal(38),
    borderRadius: 25,
  },
});
