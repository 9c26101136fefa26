import { createElement, type ComponentType } from 'react';
import {
  StyleSheet,
  View,
  type ImageProps,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import type { ImageValue } from '@/network/wire/value';
import {
  IconNameToIconComponentMapping,
  ImageNameToImageAssetMapping,
} from '@/platform/assets/remotePictures';
import { requireAsset } from '@/platform/assets/requireAsset';
import { isIOS } from '@/platform/system/platform';
import { getIconComponent } from '../icons/Icon';
import { Shimmer, type ShimmerOptions } from '../loader/Shimmer';
import { LARGEST_SIZE } from '../styles/styleReaders';
import { useStyles } from '../styles/useStyles';
import { Picture } from './Picture';

interface ImageComponentProps extends Pick<
  ImageProps,
  'width' | 'height' | 'resizeMode' | 'testID'
> {
  value?: ImageValue | null;
  style?: StyleProp<ViewStyle>;
}

/** A view that can draw the pictures of other views in place of `ImageComponent`. */
export type ImageView = ComponentType<{ value: ImageValue }>;

/** Draws the picture of a value, at the value's size unless the caller gives another. */
export function ImageComponent({
  value,
  style,
  width,
  height,
  resizeMode,
  ...imageProps
}: ImageComponentProps) {
  const { formatViewStylesForUI, formatImageStylesForUI } = useStyles();
  const source = pictureSource(value);
  if (!value || !source) {
    return null;
  }
  const { box, picture } = pictureLayout(
    { width: width ?? value.width, height: height ?? value.height },
    formatViewStylesForUI(value.style),
    // As around an icon: some callers hand in the record's own margins, which aren't scaled.
    [style, formatImageStylesForUI(value.style)],
  );
  const image = (
    <Picture
      {...describePicture(value)}
      {...imageProps}
      source={source}
      resizeMode={resizeMode ?? value.resizeMode}
      style={picture}
    />
  );
  return box ? <View style={box}>{image}</View> : image;
}

export interface TesselImageProps extends ImageComponentProps, ShimmerOptions {}

/**
 * Draws a picture that the server names. Many addresses stand for an icon or a picture that the app
 * brings: those are never fetched. A page's placeholders don't hide pictures, only `visible` does.
 */
export function TesselImageComponent({
  value,
  visible,
  shimmerWidth,
  shimmerHeight,
  shimmerStyle,
  ...imageProps
}: TesselImageProps) {
  const { formatImageStylesForUI } = useStyles();
  if (!value) {
    return null;
  }
  const width = imageProps.width ?? value.width;
  const height = imageProps.height ?? value.height;
  const Icon = iconOf(value);
  return (
    <Shimmer
      visible={visible ?? true}
      width={shimmerWidth ?? width}
      height={shimmerHeight ?? height}
      shimmerStyle={shimmerStyle}
    >
      {Icon ? (
        <View
          {...describePicture(value)}
          style={[imageProps.style, formatImageStylesForUI(value.style)]}
        >
          {createElement(Icon, { width, height })}
        </View>
      ) : (
        <ImageComponent {...imageProps} value={withOwnPicture(value)} />
      )}
    </Shimmer>
  );
}

/** The drawing that stands for the picture's address. */
function iconOf({ source = '' }: ImageValue) {
  return getIconComponent(IconNameToIconComponentMapping.get(source));
}

/** The value with the app's own copy of its picture, if the app brings one. */
function withOwnPicture(value: ImageValue): ImageValue {
  const asset = ImageNameToImageAssetMapping.get(value.source ?? '');
  return asset ? { ...value, requireSource: requireAsset(asset) } : value;
}

/** What the toolkit's image draws for a value; nothing for a value without a picture. */
function pictureSource(value?: ImageValue | null): ImageSourcePropType | undefined {
  const uri = value?.source || value?.dynamicImageUrl;
  return value?.requireSource ?? (uri ? { uri } : undefined);
}

/** Tells a picture to people who don't see it. One without a text is decoration, and skipped. */
function describePicture({ alternateText }: ImageValue) {
  return alternateText
    ? ({
        // Android finds a described view without it, and with it would part the picture from the
        // button that it names.
        accessible: isIOS,
        role: 'img',
        'aria-label': alternateText,
      } as const)
    : undefined;
}

interface Size {
  width?: number | null;
  height?: number | null;
}

const isSize = (side?: number | null) => side != null && !(side > LARGEST_SIZE);

interface Layout {
  /** Around the picture, where a style keeps a distance from it. */
  box?: ViewStyle;
  picture: ImageStyle;
}

/**
 * A picture takes both styles itself: its size replaces that of its server style, and gives way to
 * that of the caller's. Only padding needs a box, since the toolkit's image has none. There the
 * picture fills a box that has a size, and else keeps its own.
 */
export function pictureLayout(
  { width, height }: Size,
  serverStyle: ViewStyle,
  style: StyleProp<ViewStyle>,
): Layout {
  // Left out where it is absent, or a picture of the app would not have the size of its file.
  const size = { ...(isSize(width) && { width }), ...(isSize(height) && { height }) };
  const callerStyle = StyleSheet.flatten(style) ?? {};
  const box = { ...serverStyle, ...callerStyle };
  if (!Object.entries(box).some(([key, value]) => key.startsWith('padding') && value)) {
    return { picture: { ...serverStyle, ...size, ...callerStyle } as ImageStyle };
  }
  return {
    box,
    picture: {
      ...size,
      ...(box.width != null && { width: '100%' }),
      ...(box.height != null && { height: '100%' }),
    },
  };
}
