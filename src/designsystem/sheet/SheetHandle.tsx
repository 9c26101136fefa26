import { useEffect, useEffectEvent, useState } from 'react';
import {
  Animated,
  PanResponder,
  Platform,
  StyleSheet,
  View,
  type GestureResponderHandlers,
} from 'react-native';
import { windowHeight } from '@/platform/system/windowSize';
import { nativeDriver } from '../animation/nativeDriver';
import { dragSubstitute } from '../layout/dragSubstitute';
import { tesselPalette } from '../tokens/colors';
import { tesselDimension } from '../tokens/sizes';

interface SheetHandleProps {
  panHandlers: GestureResponderHandlers;
  onActivate: () => void;
}

/** The strip at the top of a sheet by which the user drags the sheet. */
export function SheetHandle({ panHandlers, onActivate }: SheetHandleProps) {
  return (
    <View
      {...panHandlers}
      {...dragSubstitute(onActivate)}
      aria-label="Drag down to close"
      style={styles.area}
    >
      <View style={styles.handle} />
    </View>
  );
}

/**
 * Lets the user drag a sheet down by its handle. `onSlidOut` is called once the sheet has left the
 * screen. It isn't called if something else closes the sheet before, or if the user catches the
 * sheet on its way down.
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
  // Created once, because a new responder would interrupt a drag.
  const [responder] = useState(() => {
    const springBack = () =>
      Animated.spring(offset, { toValue: 0, useNativeDriver: nativeDriver }).start();
    return PanResponder.create({
      // A fast mouse may already have left the handle at its first move, and a browser reports that
      // move to another element. So in browsers the drag begins with the press.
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

const { normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  area: {
    alignItems: 'center',
    paddingTop: normalizeVertical(16),
    paddingBottom: normalizeVertical(8),
  },
  handle: {
    width: '12%',
    height: 4,
    borderRadius: 4,
    backgroundColor: tesselPalette.color_gray_300,
  },
});

/** A distance in points and a speed in points per millisecond. Both are positive downwards. */
interface Drag {
  dy: number;
  vy: number;
}

const CLOSING_DISTANCE = 100;
const CLOSING_SPEED = 1.5;

/** Even a finger that rests on the handle moves a little. */
function isDrag({ dy }: Drag): boolean {
  return Math.abs(dy) > 1;
}

/** Whether the sheet closes after this drag. Otherwise it springs back. */
function closesSheet({ dy, vy }: Drag): boolean {
  return dy > CLOSING_DISTANCE || vy > CLOSING_SPEED;
}
