import { use, type PropsWithChildren } from 'react';
import { View, type DimensionValue, type StyleProp, type ViewStyle } from 'react-native';
import { ShimmerBox } from './ShimmerBox';
import { ShimmerContext } from './ShimmerContext';
import type { ShimmerOptions } from './ShimmerOptions';

interface Props extends PropsWithChildren, Pick<ShimmerOptions, 'shimmerStyle' | 'visible'> {
  width?: DimensionValue;
  height?: DimensionValue;
  /** Of the children's box too; without it they stand in the page as they are. */
  style?: StyleProp<ViewStyle>;
}

/** Shows its children, or a shimmering box while the page shows placeholders. */
export function Shimmer({ visible, style, children, ...box }: Props) {
  if (!(visible ?? !use(ShimmerContext).showShimmer)) {
    return <ShimmerBox {...box} style={style} />;
  }
  return style ? <View style={style}>{children}</View> : children;
}
