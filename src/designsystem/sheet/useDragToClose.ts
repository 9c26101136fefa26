import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, PanResponder, Platform } from 'react-native';
import { windowHeight } from '@/platform/system/scaling';
import { nativeDriver } from '../animation/nativeDriver';
import { closesSheet, isDrag } from './sheetDrag';

/**
 * Lets a handle drag the sheet down. `onSlidOut` runs once the sheet has left the screen, and not
 * when the sheet's screen went first or the user caught the sheet again.
 */
export function useDragToClose(offset: Animated.Value, onSlidOut: () => void) {
  const [isSlidingOut, setSlidingOut] = useState(false);
  const slidOut = useEffectEvent(onSlidOut);

  useEffect(() => {
    if (!isSlidingOut) {
      return undefined;
    }
    let isDropped = false;
    const slide = { toValue: windowHeight, duration: 100, useNativeDriver: nativeDriver };
    Animated.timing(offset, slide).start(({ finished }) => {
      if (!isDropped) {
        setSlidingOut(false);
        if (finished) {
          slidOut();
        }
      }
    });
    return () => {
      isDropped = true;
    };
  }, [isSlidingOut, offset]);

  const slideOut = () => setSlidingOut(true);
  // Made once: a redraw must not break off the drag under way.
  const [responder] = useState(() => {
    const springBack = () =>
      Animated.spring(offset, { toValue: 0, useNativeDriver: nativeDriver }).start();
    return PanResponder.create({
      // A quick mouse has left the handle by its first move, and a browser reports that elsewhere.
      onStartShouldSetPanResponder: () => Platform.OS === 'web',
      onMoveShouldSetPanResponder: (_, drag) => isDrag(drag),
      onPanResponderMove: (_, { dy }) => {
        if (dy > 0) {
          offset.setValue(dy);
        }
      },
      onPanResponderRelease: (_, drag) => (closesSheet(drag) ? slideOut() : springBack()),
      onPanResponderTerminate: springBack,
    });
  });

  return { panHandlers: responder.panHandlers, slideOut };
}
