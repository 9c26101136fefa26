import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { ServerViewStyle } from '@/network/wire/style';
import type { ChildImagePosition, ContainerImageValue, ImageValue } from '@/network/wire/value';
import { ownEntry } from '@/platform/json';
import { avatarStyles } from '../avatar/avatar';
import { number } from '../styles/styleReaders';
import { useStyles } from '../styles/useStyles';
import { tesselColors } from '../tokens/colors';
import { tesselDimension } from '../tokens/sizes';
import { TesselImageComponent, type TesselImageProps } from './ImageComponent';

interface Props extends Pick<
  TesselImageProps,
  'style' | 'shimmerWidth' | 'shimmerHeight' | 'shimmerStyle' | 'visible'
> {
  value?: ImageValue | ContainerImageValue | null;
}

/**
 * Draws a picture with or without a badge. If its value asks for it, the box of an avatar is added.
 */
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
  const box = requestedBox(value);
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

/** The avatar box for a value that names both a shape and a size. */
function requestedBox({ containerViewType, iconSize }: ImageValue) {
  const sizes = ownEntry(avatarStyles, containerViewType ?? '');
  return sizes && ownEntry(sizes, iconSize ?? '');
}

/** A picture with a smaller one, the badge, at its edge. */
export function ContainerImageComponent({ value }: { value: ContainerImageValue }) {
  const { baseImage, childImage, childImagePosition, childImageContainerStyle } = value;
  return (
    <View>
      <TesselImageComponent value={baseImage} />
      {childImage && (value.showChildImage ?? true) && (
        <BadgeBox image={childImage} position={childImagePosition} style={childImageContainerStyle}>
          <TesselImageComponent value={childImage} />
        </BadgeBox>
      )}
    </View>
  );
}

interface BadgeBoxProps extends PropsWithChildren {
  /** The picture in the box. Its size decides how far the box extends beyond the edge. */
  image: ImageValue;
  position?: string;
  style?: ServerViewStyle;
}

/** The box of a badge at the edge of a picture or avatar. */
export function BadgeBox({ image, position, style, children }: BadgeBoxProps) {
  const { formatViewStylesForUI } = useStyles();
  return (
    <View style={[styles.badge, badgePlacement(position, image), formatViewStylesForUI(style)]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  filling: { flex: 1 },
  placeholder: {
    marginRight: tesselDimension.normalizeHorizontal(20),
    marginLeft: tesselDimension.normalizeHorizontal(38),
    borderRadius: 25,
  },
  badge: {
    position: 'absolute',
    width: 16,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    backgroundColor: tesselColors.white,
  },
});

interface Place {
  edges: Pick<ViewStyle, 'left' | 'right' | 'top' | 'bottom'>;
  /** How far the badge is moved to the right and down, as shares of its picture's size. */
  right: number;
  down: number;
}

const places: Record<ChildImagePosition, Place> = {
  TOP_LEFT: { edges: { left: 0, top: 0 }, right: -0.22, down: -0.22 },
  TOP_RIGHT: { edges: { right: 0, top: 0 }, right: 0.22, down: -0.22 },
  BOTTOM_LEFT: { edges: { left: 0, bottom: 0 }, right: -0.22, down: 0.22 },
  BOTTOM_RIGHT: { edges: { right: 0, bottom: 0 }, right: 0.22, down: 0.22 },
  CENTER: { edges: {}, right: -0.5, down: -0.5 },
};

/** Returns the position of a badge. In a corner, it extends a little beyond the edge. */
export function badgePlacement(position: string | undefined, badge: ImageValue): ViewStyle {
  const place = ownEntry(places, position ?? '');
  if (!place) {
    return {};
  }
  const translateX = place.right * (number(badge.width) ?? 0);
  const translateY = place.down * (number(badge.height) ?? 0);
  return { ...place.edges, transform: [{ translateX }, { translateY }] };
}
