/*
 * Places the pill below the top inset and leaves its visibility to the scroll position: `scrollY`
 * drives the style directly, so no state changes here while the page scrolls.
 */
import { Animated, StyleSheet } from 'react-native';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { actuatedNormalizeVertical, windowWidth } from '@/platform/system/windowSize';
import { barHeight, useAnimatedMultiWidgetScroll } from '@/serverPages/pages/animated/pageContexts';
import { BrandPill } from '../BrandPill';
import { pillStyle } from './cardScrollMotion';

/**
 * The card is square, so its width also stands for the height that has to scroll away, together
 * with the bar, before the pill appears.
 */
const CARD_WIDTH = windowWidth - 32;

/** The button that opens the scanner while the scanner card is scrolled away. */
export function PillComponent({ tapToScan }: { tapToScan?: () => void }) {
  const { scrollY } = useAnimatedMultiWidgetScroll();
  const { insets } = usePlatformSafeArea();
  const top = 7 + actuatedNormalizeVertical(insets.top);
  return (
    <Animated.View
      style={[styles.place, { top }, pillStyle(scrollY, barHeight(insets) + CARD_WIDTH)]}
    >
      <BrandPill onPress={() => tapToScan?.()} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ place: { position: 'absolute', alignSelf: 'center' } });
