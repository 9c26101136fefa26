import { Animated } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';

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
