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
  /** Brings the next page to the front, if there is one. */
  next: () => void;
  /** Like `next`, for steps that the user didn't ask for. Does nothing while a finger is down. */
  step: () => void;
}

/** How many pages a page is from the front: 0 in front, 1 for the next page, or a part of that. */
type PageDistance = Animated.AnimatedAddition;
/**
 * Returns the style of a page for its distance from the front. Callers should always pass the same
 * function, because the animation is set up again for each new one.
 */
export type PageLook = (distance: PageDistance) => Animated.WithAnimatedValue<ViewStyle>;

interface PagerProps {
  ref?: Ref<PagerHandle>;
  /** The number of pages. */
  count: number;
  /** Views on a page that can take the focus need the props from `usePageFocus`. */
  renderPage: (page: number, isInFront: boolean) => ReactNode;
  pageWidth: number;
  /** The width of the visible part. */
  width: number;
  /** The default is the height of the highest page. */
  height?: number;
  /** Where the page in front is placed. */
  align?: 'start' | 'center';
  end?: PagerEnd;
  look?: PageLook;
  /**
   * Milliseconds between the steps that the pager makes by itself. Without it, there are none. The
   * pager also waits while the user touches it, uses it by keyboard or can't see it.
   */
  interval?: number;
  /** Called when another page has come to rest in front. */
  onRest?: (page: number) => void;
}

/** Shows pages side by side, of which one is in front. All carousels use it. */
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

  // This must stay the same object. A new one would replace the gesture in the middle of a drag.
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

/** Whether the user can see the screen that the view is on. */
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
    // The pages can't be dragged beyond the first or the last one.
    const last = count - 1;
    const lead = shift.interpolate({
      inputRange: [-last * pageWidth, 0],
      outputRange: [-last, 0],
      extrapolate: 'clamp',
    });
    return Animated.add(lead, place);
  }
  const lead = Animated.multiply(shift, 1 / pageWidth);
  const start = loopStart(shape);
  return Animated.add(Animated.modulo(Animated.add(lead, place - start), placesOf(shape)), start);
}

/** The left and right arrow keys turn to the page on that side. */
export function turnByKey(event: KeyDownEvent, turn: (pages: 1 | -1) => void): void {
  const { key } = event.nativeEvent;
  if (key === 'ArrowRight' || key === 'ArrowLeft') {
    // The key might also scroll the page around the pager.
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
