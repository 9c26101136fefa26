import { Animated, Vibration } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';

const shake = new Animated.Value(0);

/** Vibrates the phone and shakes some views to show that a tap had no effect. */
export const Vibrator = {
  /** Views with this style shake whenever `startVibration` is called. */
  vibrationStyle: {
    transform: [{ translateX: shake.interpolate({ inputRange: [-1, 1], outputRange: [-5, 5] }) }],
  },

  startVibration(): void {
    Vibration.vibrate();
    shake.setValue(0);
    Animated.sequence(
      [1, -1, 1, 0].map((toValue) =>
        Animated.timing(shake, { toValue, duration: 50, useNativeDriver: nativeDriver }),
      ),
    ).start();
  },
};
