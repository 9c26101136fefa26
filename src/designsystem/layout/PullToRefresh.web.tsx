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
import type { PullToRefreshProps } from './PullToRefresh';

/**
 * React Native has no refresh control for browsers. But its lists are drawn inside their
 * `refreshControl` there too, so this view can do the work.
 */
export function PullToRefresh({
  enabled = true,
  refreshing,
  onRefresh,
  children,
}: PropsWithChildren<PullToRefreshProps>) {
  const box = useRef<ComponentRef<typeof View>>(null);
  const [offset] = useState(() => new Animated.Value(0));
  const refresh = useEffectEvent(() => onRefresh?.());

  useEffect(() => {
    // In a browser, the ref of a view holds its DOM element.
    const element = box.current as unknown as HTMLElement | null;
    if (!enabled || !element) {
      return undefined;
    }
    return followPulls(element, {
      onPull: (distance) => offset.setValue(distance),
      onRelease: (isFarEnough) => {
        slideTo(offset, 0);
        if (isFarEnough) {
          refresh();
        }
      },
    });
  }, [enabled, offset]);

  useEffect(() => {
    slideTo(offset, enabled && refreshing ? PULL_TO_REFRESH : 0);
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

function slideTo(offset: Animated.Value, toValue: number): void {
  Animated.timing(offset, { toValue, duration: 200, useNativeDriver: nativeDriver }).start();
}

const SPINNER_SIZE = 40;

const styles = StyleSheet.create({
  box: { flexGrow: 1, flexShrink: 1, overflow: 'hidden' },
  spinner: {
    position: 'absolute',
    // Far enough up to hide the shadow too.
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

/** The spinner has to be pulled down this far to start a refresh. */
const PULL_TO_REFRESH = 64;
/** A finger that moves less than this is tapping, not pulling. */
const SLOP = 10;

interface PullListener {
  /** Called with the distance that the spinner has to be moved down. */
  onPull: (distance: number) => void;
  onRelease: (isFarEnough: boolean) => void;
}

interface Point {
  clientX: number;
  clientY: number;
}

/** Reports when the user pulls down the list in `element` while it is scrolled to its top. */
function followPulls(element: HTMLElement, { onPull, onRelease }: PullListener): () => void {
  let start: Point | undefined;
  let distance = 0;

  let touched: EventTarget | null = null;

  /** Smaller lists inside the list have to be scrolled to their top as well. */
  const isAtTop = () => {
    let view = touched instanceof Element ? touched : null;
    while (view && view !== element && view.scrollTop <= 0) {
      view = view.parentElement;
    }
    return !view || view === element;
  };
  const begin = ({ target }: Event, point: Point | undefined) => {
    touched = target;
    start = isAtTop() ? point : undefined;
    distance = 0;
  };
  const move = (event: Event, { clientX, clientY }: Point) => {
    if (!start) {
      return;
    }
    const down = clientY - start.clientY;
    const isPulling = distance > 0;
    if (!isPulling && Math.max(Math.abs(down), Math.abs(clientX - start.clientX)) < SLOP) {
      return;
    }
    if (!isPulling && (down < Math.abs(clientX - start.clientX) || !isAtTop())) {
      start = undefined;
      return;
    }
    if (event.cancelable) {
      event.preventDefault();
    }
    // Dragging with a mouse would otherwise select text.
    getSelection()?.removeAllRanges();
    // The spinner moves half as far as the finger.
    distance = Math.max(1, Math.min(down / 2, PULL_TO_REFRESH * 1.5));
    onPull(distance);
  };
  const end = () => {
    if (distance > 0) {
      onRelease(distance >= PULL_TO_REFRESH);
    }
    start = undefined;
  };
  /** The browser sends a click after a pull too, which must not press what is under the finger. */
  const swallowClick = (event: Event) => {
    if (distance > 0) {
      event.stopPropagation();
      event.preventDefault();
      distance = 0;
    }
  };

  const stop = new AbortController();
  const { signal } = stop;
  const listen = { signal, passive: false };
  element.addEventListener('touchstart', (event) => begin(event, event.touches[0]), listen);
  element.addEventListener(
    'touchmove',
    (event) => {
      const [finger] = event.touches;
      if (finger) {
        move(event, finger);
      }
    },
    listen,
  );
  element.addEventListener('touchend', end, listen);
  element.addEventListener('touchcancel', end, listen);
  element.addEventListener('mousedown', (event) => begin(event, event), listen);
  window.addEventListener('mousemove', (event) => move(event, event), listen);
  window.addEventListener('mouseup', end, listen);
  element.addEventListener('click', swallowClick, { signal, capture: true });
  return () => stop.abort();
}
