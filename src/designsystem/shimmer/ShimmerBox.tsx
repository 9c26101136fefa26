import { useEffect } from 'react';
import {
  Animated,
  StyleSheet,
  View,
  type DimensionValue,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { windowWidth } from '@/platform/system/scaling';
import { drawableStyle } from '../styles/drawableStyle';
import { tesselPalette } from '../tokens/tesselPalette';
import type { ShimmerOptions } from './ShimmerOptions';
import { keepSweeping, sweep } from './sweep';

interface Props extends Pick<ShimmerOptions, 'shimmerStyle'> {
  width?: DimensionValue;
  height?: DimensionValue;
  style?: StyleProp<ViewStyle>;
}

const { color_gray_100, color_gray_200 } = tesselPalette;
/** Shares of the band: there the one colour ends, and there the other begins. */
const [firstEnds, secondBegins] = [0.3, 0.5];

export function ShimmerBox({ width, height, style, shimmerStyle }: Props) {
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
