import type { ComponentType } from 'react';
import { View, type ImageProps, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageValue } from '@/network/wire/ImageValue';
import { useStyles } from '../styles/useStyles';
import { describePicture } from './describePicture';
import { Picture } from './Picture';
import { pictureLayout } from './pictureLayout';
import { pictureSource } from './pictures';

export interface ImageComponentProps extends Pick<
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
