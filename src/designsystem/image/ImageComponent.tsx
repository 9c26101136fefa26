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

/** A component that other views can use for their pictures in place of `ImageComponent`. */
export type ImageView = ComponentType<{ value: ImageValue }>;

/** Draws the picture of a value. The caller can replace the size that the value names. */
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
    // Some callers pass the margins of the value in `style`, without scaling them. The scaled
    // margins come last, so that they replace those.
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
 * Draws a picture that the server names. For many addresses, the app contains an icon or a copy of
 * the picture, and downloads nothing. While a page shows placeholders, its pictures stay visible,
 * unless the caller sets `visible` to false.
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
        <ImageComponent {...imageProps} value={withBundledPicture(value)} />
      )}
    </Shimmer>
  );
}

/** The icon that the app draws for the picture's address, if there is one. */
function iconOf({ source = '' }: ImageValue) {
  return getIconComponent(IconNameToIconComponentMapping.get(source));
}

/** Adds the app's own copy of the picture to the value, if there is one. */
function withBundledPicture(value: ImageValue): ImageValue {
  const asset = ImageNameToImageAssetMapping.get(value.source ?? '');
  return asset ? { ...value, requireSource: requireAsset(asset) } : value;
}

/** The `source` for React Native's image. Undefined if the value has no picture. */
function pictureSource(value?: ImageValue | null): ImageSourcePropType | undefined {
  const uri = value?.source || value?.dynamicImageUrl;
  return value?.requireSource ?? (uri ? { uri } : undefined);
}

/** Describes a picture to screen readers, which skip a picture without a text as decoration. */
function describePicture({ alternateText }: ImageValue) {
  return alternateText
    ? ({
        // On Android, screen readers find a view with a label without this. With it, they would
        // treat the picture in a button, which gives the button its name, as a separate element.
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

const isValidSize = (side?: number | null) => side != null && !(side > LARGEST_SIZE);

interface Layout {
  /** The style of a box around the picture. Only a picture with padding has one. */
  box?: ViewStyle;
  picture: ImageStyle;
}

/**
 * Combines the size of a picture with the styles of the server and the caller. The size replaces
 * the one in the server's style, and the caller's style replaces both. React Native's image has no
 * padding, so a picture with padding gets a box around it. If the box has a width or height, the
 * picture fills it. Otherwise the picture keeps its own size.
 */
export function pictureLayout(
  { width, height }: Size,
  serverStyle: ViewStyle,
  style: StyleProp<ViewStyle>,
): Layout {
  // If the style contained an undefined width, a bundled picture would lose the size of its file.
  const size = { ...(isValidSize(width) && { width }), ...(isValidSize(height) && { height }) };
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
