import { Animated } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';

/** A drag up or down belongs to the page around. */
const SLOP: [number, number] = [-10, 10];

/** Of a gesture by which a finger moves `shift` to the sides. */
export function sidewaysDrag(shift: Animated.Value) {
  return {
    activeOffsetX: SLOP,
    // The detector's own property of this name is lost as soon as the gesture is set up.
    touchAction: 'pan-y',
    useAnimated: nativeDriver,
    // Else its events pass through a second animation engine.
    disableReanimated: true,
    onUpdate: nativeDriver
      ? Animated.event([{ nativeEvent: { handlerData: { translationX: shift } } }], {
          useNativeDriver: true,
        })
      : ({ translationX }: { translationX: number }) => shift.setValue(translationX),
  };
}
