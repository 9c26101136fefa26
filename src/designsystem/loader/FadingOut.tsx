/*
 * Fades its children from full opacity to none over 300 ms, starting when it mounts, and then
 * calls `onEnd` once.
 */
import { useEffect, useEffectEvent, useState, type PropsWithChildren } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';

/** Lays its children over their place and lets them fade away. */
export function FadingOut({ onEnd, children }: PropsWithChildren<{ onEnd: () => void }>) {
  const [opacity] = useState(() => new Animated.Value(1));
  const ended = useEffectEvent(onEnd);

  useEffect(() => {
    const fade = {
      toValue: 0,
      duration: 300,
      easing: Easing.poly(2),
      useNativeDriver: nativeDriver,
    };
    Animated.timing(opacity, fade).start(({ finished }) => finished && ended());
    // Stopping ends the animation with `finished` false, so a view that unmounts halfway doesn't
    // call `onEnd`.
    return () => opacity.stopAnimation();
  }, [opacity]);

  return (
    <Animated.View aria-hidden pointerEvents="none" style={[StyleSheet.absoluteFill, { opacity }]}>
      {children}
    </Animated.View>
  );
}
