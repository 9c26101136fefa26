/*
 * Wraps a `RichTextView` in a `Shimmer`. The props are split in two: the shimmer's own go to the
 * wrapper, and the rest go to the text unchanged, apart from the image component, which is fixed
 * here.
 */
import { StyleSheet } from 'react-native';
import { actuatedNormalize } from '@/platform/system/scaling';
import { TesselImageComponent } from '../image/TesselImageComponent';
import { Shimmer } from '../shimmer/Shimmer';
import type { ShimmerOptions } from '../shimmer/ShimmerOptions';
import { RichTextView, type RichTextProps } from './RichTextView';

interface Props extends RichTextProps, ShimmerOptions {
  shimmerDisabled?: boolean;
}

const defaultWidth = actuatedNormalize(400);

/** A text of the server behind the page's placeholders. */
export function TesselRichTextView({
  shimmerDisabled,
  shimmerWidth,
  shimmerHeight,
  shimmerStyle,
  visible,
  ...textProps
}: Props) {
  const text = <RichTextView {...textProps} CustomImageComponent={TesselImageComponent} />;
  // The shimmer's sizes, style and `visible` have no effect on this path.
  if (shimmerDisabled) {
    return text;
  }
  // For a text style with `flexShrink: 1`, the wrapper gets the same, so that a long text can
  // still give way in a row.
  return (
    <Shimmer
      width={shimmerWidth ?? defaultWidth}
      height={shimmerHeight}
      shimmerStyle={shimmerStyle}
      visible={visible}
      style={StyleSheet.flatten(textProps.style)?.flexShrink ? styles.shrinking : undefined}
    >
      {text}
    </Shimmer>
  );
}

const styles = StyleSheet.create({ shrinking: { flexShrink: 1 } });
