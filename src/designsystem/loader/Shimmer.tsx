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

/** While a page loads it asks the views on it, by `showShimmer`, to show placeholders. */
export const ShimmerContext = createContext({ showShimmer: false });

/** How the placeholder of a view looks. Server records bring the same fields. */
export interface ShimmerOptions {
  shimmerWidth?: DimensionValue;
  shimmerHeight?: DimensionValue;
  shimmerStyle?: StyleProp<ViewStyle | ServerViewStyle>;
  /** Decides alone when it is given, whatever the page asks for. */
  visible?: boolean;
}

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

const { color_gray_100, color_gray_200 } = tesselPalette;
/** Shares of the band: there the one colour ends, and there the other begins. */
const [firstEnds, secondBegins] = [0.3, 0.5];

function ShimmerBox({ width, height, style, shimmerStyle }: Omit<Props, 'visible' | 'children'>) {
  useEffect(keepSweeping, []);

  const boxWidth = width == null || width === 'auto' ? 200 : width;
  const boxHeight = height == null || height === 'auto' ? 16 : height;
  // The band is so long that the box shows nothing but the first colour at one end of the way, and
  // nothing but the second at the other: neither turn is seen.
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

/** Runs from 0 to 1 again and again. All placeholders share it, so they shimmer as one. */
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

/** Keeps the sweep going until the returned function is called by the last box. */
export function keepSweeping(): () => void {
  boxes += 1;
  if (boxes === 1) {
    // Without it a loop that was stopped once stands still in a browser.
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
