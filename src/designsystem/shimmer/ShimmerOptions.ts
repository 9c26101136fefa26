import type { DimensionValue, StyleProp, ViewStyle } from 'react-native';
import type { ServerViewStyle } from '@/network/wire/ServerStyle';

/** How the placeholder of a view looks. Server records bring the same fields. */
export interface ShimmerOptions {
  shimmerWidth?: DimensionValue;
  shimmerHeight?: DimensionValue;
  shimmerStyle?: StyleProp<ViewStyle | ServerViewStyle>;
  /** Decides alone when it is given, whatever the page asks for. */
  visible?: boolean;
}
