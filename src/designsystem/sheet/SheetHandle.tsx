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

/** The strip at the top of a sheet by which it is dragged. */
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

/** Points, and points per millisecond; downwards is positive. */
interface Drag {
  dy: number;
  vy: number;
}

const CLOSING_DISTANCE = 100;
const CLOSING_SPEED = 1.5;

/** A finger at rest still trembles a little. */
function isDrag({ dy }: Drag): boolean {
  return Math.abs(dy) > 1;
}

/** Whether a sheet let go after this drag closes; otherwise it springs back. */
function closesSheet({ dy, vy }: Drag): boolean {
  return dy > CLOSING_DISTANCE || vy > CLOSING_SPEED;
}
