import { Animated, Vibration } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';

const shake = new Animated.Value(0);

/** Tells the user by hand and eye that a tap could not be carried out. */
export const Vibrator = {
  /** Shakes every view that carries it, whenever the phone vibrates. */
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
