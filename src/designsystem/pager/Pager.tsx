import { NavigationContext } from '@react-navigation/native';
import {
  use,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
  type PropsWithChildren,
  type ReactNode,
  type Ref,
} from 'react';
import {
  Animated,
  StyleSheet,
  View,
  type HostInstance,
  type KeyDownEvent,
  type ViewStyle,
} from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import { useAppState } from '@/platform/system/useAppState';
import { createPagerMotion, type PagerMotion } from './createPagerMotion';
import { PageFocusContext } from './pageFocus';
import { carryFocus, dropClicksAfterDrags, isKeyboardIn } from './pagerInBrowser';
import { loopStart, pageAt, placesOf, type PagerEnd, type PagerShape } from './pagerRules';
import { sidewaysDrag } from './sidewaysDrag';

export interface PagerHandle {
  goTo: (page: number) => void;
  /** Stays where there is no next page. */
  next: () => void;
  /** The same for a step that nobody asked for: there is none under a finger. */
  step: () => void;
}

/** Pages between a page and the front: 0 in front, 1 for the next page, and all between. */
type PageDistance = Animated.AnimatedAddition;
/** How a page looks on its way. It should stay the same function: each new one is set up anew. */
export type PageLook = (distance: PageDistance) => Animated.WithAnimatedValue<ViewStyle>;

interface PagerProps {
  ref?: Ref<PagerHandle>;
  /** Of the pages. */
  count: number;
  /** What takes the focus on a page has the props of `usePageFocus`. */
  renderPage: (page: number, isInFront: boolean) => ReactNode;
  pageWidth: number;
  /** Of the part that is seen. */
  width: number;
  /** That of the highest page, unless given. */
  height?: number;
  /** Where the page in front lies. */
  align?: 'start' | 'center';
  end?: PagerEnd;
  look?: PageLook;
  /**
   * Milliseconds between two steps that the pager makes by itself; without it there are none. It
   * makes none under a finger or the focus of a keyboard, nor where nobody sees them.
   */
  interval?: number;
  /** Told of each other page that comes to rest in front. */
  onRest?: (page: number) => void;
}

/** Pages side by side, of which one rests in front. All carousels are made of it. */
export function Pager({
  ref,
  count,
  renderPage,
  pageWidth,
  width,
  height,
  align = 'center',
  end: givenEnd = 'STOP',
  look,
  interval: givenInterval,
  onRest,
}: PagerProps) {
  const inset = align === 'center' ? (width - pageWidth) / 2 : 0;
  const end = count > 1 ? givenEnd : 'STOP';
  const [isUsedByKeys, setUsedByKeys] = useState(false);
  const isSeen = useIsSeen();
  const interval = isSeen && !isUsedByKeys ? givenInterval : undefined;
  const shape: PagerShape = { count, pageWidth, width, inset, end };

  const view = useRef<HostInstance>(null);
  const [front, setFront] = useState(0);
  const [motion] = useState(() => createPagerMotion(shape, setFront));
  useEffect(() => motion.listen(onRest), [motion, onRest]);
  useEffect(
    () => motion.configure({ count, pageWidth, width, inset, end, interval }),
    [motion, count, pageWidth, width, inset, end, interval],
  );
  useEffect(() => motion.stop, [motion]);
  useEffect(() => dropClicksAfterDrags(view.current), []);
  useLayoutEffect(() => carryFocus(view.current), [front]);
  useImperativeHandle(ref, () => ({ goTo: motion.goTo, next: motion.next, step: motion.step }), [
    motion,
  ]);

  // The same object each time: another one would replace the gesture in the middle of a drag.
  const [pan] = useState(() => panConfig(motion));
  const gesture = usePanGesture(pan);
  const places = placesOf(shape);
  const frontPlace = pageAt(front, places);

  return (
    <GestureDetector gesture={gesture}>
      <View
        ref={view}
        style={[styles.window, { width, height }]}
        onKeyDown={(event) => turnByKey(event, motion.turn)}
        onFocus={() => setUsedByKeys(isKeyboardIn(view.current))}
        onBlur={() => setUsedByKeys(false)}
      >
        <View style={[styles.row, { left: inset }]}>
          {Array.from({ length: places }, (_, place) => (
            <Page
              key={place}
              place={place}
              isInFront={place === frontPlace}
              shape={shape}
              height={height}
              motion={motion}
              look={look}
            >
              {renderPage(pageAt(place, count), place === frontPlace)}
            </Page>
          ))}
        </View>
      </View>
    </GestureDetector>
  );
}

/** Whether its screen is the one in front, of the app in front. */
export function useIsSeen(): boolean {
  const navigation = use(NavigationContext);
  const { isAppFocused } = useAppState();
  const [subscribe] = useState(() => (listener: () => void) => {
    const ends = (['focus', 'blur'] as const).map((event) =>
      navigation?.addListener(event, listener),
    );
    return () => ends.forEach((end) => end?.());
  });
  const isScreenFocused = useSyncExternalStore(subscribe, () => navigation?.isFocused() ?? true);
  return isScreenFocused && isAppFocused;
}

interface PageProps extends Pick<PagerProps, 'height' | 'look'>, PropsWithChildren {
  place: number;
  isInFront: boolean;
  shape: PagerShape;
  motion: PagerMotion;
}

function Page({ place, isInFront, shape, height, motion, look, children }: PageProps) {
  const { count, pageWidth } = shape;
  const distance = distanceOf(place, motion.shift, shape);
  const translateX = Animated.multiply(Animated.add(distance, -place), pageWidth);
  return (
    <Animated.View
      aria-hidden={!isInFront}
      style={[
        { width: pageWidth, height, zIndex: isInFront ? 1 : 0 },
        { transform: [{ translateX }] },
      ]}
    >
      <Animated.View style={look?.(distance)}>
        <PageFocusContext value={{ isInFront, turn: count > 1 ? motion.turn : undefined }}>
          {children}
        </PageFocusContext>
      </Animated.View>
    </Animated.View>
  );
}

function distanceOf(place: number, shift: PagerMotion['shift'], shape: PagerShape): PageDistance {
  const { count, pageWidth, end } = shape;
  if (end !== 'LOOP') {
    // No drag leads beyond the ends.
    const last = count - 1;
    const lead = shift.interpolate({
      inputRange: [-last * pageWidth, 0],
      outputRange: [-last, 0],
      extrapolate: 'clamp',
    });
    return Animated.add(lead, place);
  }
  // Not `divide`: Android's leaves out what has been moved by hand.
  const lead = Animated.multiply(shift, 1 / pageWidth);
  const start = loopStart(shape);
  return Animated.add(Animated.modulo(Animated.add(lead, place - start), placesOf(shape)), start);
}

/** Left and Right turn to the page on that side. */
export function turnByKey(event: KeyDownEvent, turn: (pages: 1 | -1) => void): void {
  const { key } = event.nativeEvent;
  if (key === 'ArrowRight' || key === 'ArrowLeft') {
    // Else the page around the pager may scroll.
    event.preventDefault();
    turn(key === 'ArrowRight' ? 1 : -1);
  }
}

function panConfig(motion: PagerMotion) {
  return {
    ...sidewaysDrag(motion.dragged),
    onBegin: motion.touch,
    onActivate: motion.startDrag,
    onDeactivate: ({ translationX, velocityX }: { translationX: number; velocityX: number }) =>
      motion.endDrag(translationX, velocityX),
    onFinalize: motion.letGo,
  };
}

const styles = StyleSheet.create({
  window: { overflow: 'hidden' },
  row: { flexDirection: 'row' },
});
