import type { ServerViewStyle } from './ServerStyle';

/** The shimmering box that stands in for a value while its page loads. */
export interface ShimmerProps {
  shimmerWidth?: number;
  shimmerHeight?: number;
  shimmerStyle?: ServerViewStyle;
  /** true shows the value whatever the page's state. */
  visible?: boolean;
}
