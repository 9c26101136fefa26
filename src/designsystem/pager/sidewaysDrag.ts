import { Animated } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';

/**
 * The gesture starts after this distance to the side. Vertical drags are left to the page around.
 */
const SLOP: [number, number] = [-10, 10];

/** The settings of a gesture that changes `shift` when a finger moves sideways. */
export function sidewaysDrag(shift: Animated.Value) {
  return {
    activeOffsetX: SLOP,
    // `GestureDetector` has a prop of this name too, but that is lost once the gesture is set up.
    touchAction: 'pan-y',
    useAnimated: nativeDriver,
    // Without this, its events would also pass through Reanimated.
    disableReanimated: true,
    onUpdate: nativeDriver
      ? Animated.event([{ nativeEvent: { handlerData: { translationX: shift } } }], {
          useNativeDriver: true,
        })
      : ({ translationX }: { translationX: number }) => shift.setValue(translationX),
  };
}
