import { createElement } from 'react';
import { View } from 'react-native';
import { Shimmer } from '../shimmer/Shimmer';
import type { ShimmerOptions } from '../shimmer/ShimmerOptions';
import { useStyles } from '../styles/useStyles';
import { describePicture } from './describePicture';
import { ImageComponent, type ImageComponentProps } from './ImageComponent';
import { iconOf, withOwnPicture } from './pictures';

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
