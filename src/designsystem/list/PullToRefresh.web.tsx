/*
 * Draws a spinner above a list and moves it down with one animated offset. `followPulls` sets this
 * offset directly during a pull, while `rest` animates it to its resting place after a release or
 * when `enabled` or `refreshing` changes.
 */
import {
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type ComponentRef,
  type PropsWithChildren,
} from 'react';
import { ActivityIndicator, Animated, StyleSheet, View } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';
import { followPulls, PULL_TO_REFRESH } from './followPulls';
import type { PullToRefreshProps } from './PullToRefreshProps';

/** The toolkit has no refresh control for browsers, but its lists draw one around themselves. */
export function PullToRefresh({
  enabled = true,
  refreshing,
  onRefresh,
  children,
}: PropsWithChildren<PullToRefreshProps>) {
  const box = useRef<ComponentRef<typeof View>>(null);
  const [offset] = useState(() => new Animated.Value(0));
  // Reads the newest `onRefresh` at the time of the call. As a dependency of the effect below, a
  // new callback would detach the listeners and lose a pull in progress.
  const refresh = useEffectEvent(() => onRefresh?.());

  useEffect(() => {
    // In a browser a view is its element.
    const element = box.current as unknown as HTMLElement | null;
    if (!enabled || !element) {
      return undefined;
    }
    return followPulls(element, {
      onPull: (distance) => offset.setValue(distance),
      onRelease: (isFarEnough) => {
        // The spinner heads back up even after a full pull. If `onRefresh` makes the parent set
        // `refreshing`, the next effect brings it down again.
        rest(offset, 0);
        if (isFarEnough) {
          refresh();
        }
      },
    });
  }, [enabled, offset]);

  // At rest during a refresh, the spinner's top is 18 below the edge of the box: it starts at -46
  // and moves by 64.
  useEffect(() => {
    rest(offset, enabled && refreshing ? PULL_TO_REFRESH : 0);
  }, [enabled, refreshing, offset]);

  return (
    <View ref={box} style={styles.box}>
      {children}
      {enabled && (
        <Animated.View
          aria-hidden
          style={[styles.spinner, { transform: [{ translateY: offset }] }]}
        >
          <ActivityIndicator color="black" animating={refreshing} hidesWhenStopped={false} />
        </Animated.View>
      )}
    </View>
  );
}

function rest(offset: Animated.Value, toValue: number): void {
  Animated.timing(offset, { toValue, duration: 200, useNativeDriver: nativeDriver }).start();
}

const SPINNER_SIZE = 40;

const styles = StyleSheet.create({
  box: { flexGrow: 1, flexShrink: 1, overflow: 'hidden' },
  spinner: {
    position: 'absolute',
    // Out of sight with its shadow.
    top: -SPINNER_SIZE - 6,
    alignSelf: 'center',
    width: SPINNER_SIZE,
    height: SPINNER_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SPINNER_SIZE / 2,
    backgroundColor: 'white',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.2)',
  },
});
