import { createContext, use, useEffect, type PropsWithChildren } from 'react';
import {
  Animated,
  StyleSheet,
  View,
  type DimensionValue,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import type { ServerViewStyle } from '@/network/wire/style';
import { windowWidth } from '@/platform/system/windowSize';
import { nativeDriver } from '../animation/nativeDriver';
import { drawableStyle } from '../styles/toViewStyle';
import { tesselPalette } from '../tokens/colors';

/** A page that is loading sets `showShimmer`, and the views on it show placeholders. */
export const ShimmerContext = createContext({ showShimmer: false });

/** How the placeholder of a view looks. Records from the server have the same fields. */
export interface ShimmerOptions {
  shimmerWidth?: DimensionValue;
  shimmerHeight?: DimensionValue;
  shimmerStyle?: StyleProp<ViewStyle | ServerViewStyle>;
  /** Whether the content is shown. If set, this takes precedence over the page's `showShimmer`. */
  visible?: boolean;
}

interface Props extends PropsWithChildren, Pick<ShimmerOptions, 'shimmerStyle' | 'visible'> {
  width?: DimensionValue;
  height?: DimensionValue;
  /** Applies to the placeholder, and to a box around the children. Without it they have no box. */
  style?: StyleProp<ViewStyle>;
}

/** Shows its children, or a shimmering box while the page shows placeholders. */
export function Shimmer({ visible, style, children, ...box }: Props) {
  if (!(visible ?? !use(ShimmerContext).showShimmer)) {
    return <ShimmerBox {...box} style={style} />;
  }
  return style ? <View style={style}>{children}</View> : children;
}

const { color_gray_100, color_gray_200 } = tesselPalette;
/** The first colour ends at 30% of the band's width, and the second one begins at 50%. */
const [firstEnds, secondBegins] = [0.3, 0.5];

function ShimmerBox({ width, height, style, shimmerStyle }: Omit<Props, 'visible' | 'children'>) {
  useEffect(keepSweeping, []);

  const boxWidth = width == null || width === 'auto' ? 200 : width;
  const boxHeight = height == null || height === 'auto' ? 16 : height;
  // The band is much wider than the box. At one end of its movement, the box shows nothing but the
  // first colour, and at the other end nothing but the second. So nobody sees the band turn back.
  const bandWidth = (typeof boxWidth === 'number' ? boxWidth : windowWidth) / firstEnds;
  const translateX = sweep.interpolate({
    inputRange: [0, 0.5, 1],
    outputRange: [0, -bandWidth * secondBegins, 0],
  });
  return (
    <View
      aria-hidden
      style={[
        styles.box,
        { width: boxWidth, height: boxHeight },
        style,
        drawableStyle(StyleSheet.flatten(shimmerStyle as StyleProp<ViewStyle>)),
      ]}
    >
      <Animated.View style={[styles.band, { width: bandWidth, transform: [{ translateX }] }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: '100%', overflow: 'hidden', borderRadius: 4 },
  band: {
    flex: 1,
    backgroundImage: `linear-gradient(90deg, ${color_gray_100} ${firstEnds * 100}%, ${color_gray_200} ${secondBegins * 100}%)`,
  },
});

/** Runs from 0 to 1 again and again. All placeholders share it, so that they move together. */
export const sweep = new Animated.Value(0);

const loop = Animated.loop(
  Animated.timing(sweep, {
    toValue: 1,
    duration: 2400,
    easing: (time) => time,
    useNativeDriver: nativeDriver,
  }),
);

let boxes = 0;

/** Runs the animation until every caller has called the function that it got. */
export function keepSweeping(): () => void {
  boxes += 1;
  if (boxes === 1) {
    // Without this, a loop that was stopped doesn't move again in a browser.
    loop.reset();
    loop.start();
  }
  return () => {
    boxes -= 1;
    if (boxes === 0) {
      loop.stop();
    }
  };
}
