/*
 * Draws a `TextView` inside a `Shimmer`, or by itself if the shimmer is disabled. The shimmer's
 * settings come bundled in `shimmerProps`, so they can't mix with the props of the text.
 */
import { TesselImageComponent } from '../image/TesselImageComponent';
import { Shimmer } from '../shimmer/Shimmer';
import type { ShimmerOptions } from '../shimmer/ShimmerOptions';
import { TextView, type TextProps } from './TextView';

/**
 * `visible` is left out of `shimmerProps`, so a caller can't set it here.
 */
interface Props extends Omit<TextProps, 'CustomImageComponent'> {
  shimmerDisabled?: boolean;
  shimmerProps?: Omit<ShimmerOptions, 'visible'>;
}

/** A plain text behind the page's placeholders. */
export function TesselTextView({ shimmerDisabled, shimmerProps, ...textProps }: Props) {
  if (shimmerDisabled) {
    return <TextView {...textProps} CustomImageComponent={TesselImageComponent} />;
  }
  // Without `shimmerProps`, all three settings are undefined.
  return (
    <Shimmer
      width={shimmerProps?.shimmerWidth}
      height={shimmerProps?.shimmerHeight}
      shimmerStyle={shimmerProps?.shimmerStyle}
    >
      <TextView {...textProps} />
    </Shimmer>
  );
}
