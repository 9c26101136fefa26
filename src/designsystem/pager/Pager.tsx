import { useEffect, useImperativeHandle, useState, type ReactNode, type Ref } from 'react';
import { Animated, StyleSheet, View, type ViewStyle } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import { nativeDriver } from '../animation/nativeDriver';
import { createPagerMotion } from './createPagerMotion';
import { InFrontContext } from './InFrontContext';
import { pageAt, placesOf, type PagerEnd } from './pagerRules';

export interface PagerHandle {
  goTo: (page: number) => void;
  /** Stays where there is no next page. */
  next: () => void;
}

/** Pages between a page and the front: 0 in front, 1 for the next page, and all between. */
export type PageDistance = Animated.AnimatedAddition;
/** How a page looks on its way. */
export type PageLook = (distance: PageDistance) => Animated.WithAnimatedValue<ViewStyle>;

interface PagerProps {
  ref?: Ref<PagerHandle>;
  /** Of the pages. */
  count: number;
  renderPage: (page: number, isInFront: boolean) => ReactNode;
  pageWidth: number;
  /** Of the part that is seen. */
  width: number;
  height?: number;
  /** Where the page in front lies. */
  align?: 'start' | 'center';
  end?: PagerEnd;
  look?: PageLook;
  /** Milliseconds between two steps that the pager makes by itself; without it there are none. */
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
  end = 'STOP',
  look,
  interval,
  onRest,
}: PagerProps) {
  const settings = { count, pageWidth, width, end, interval };
  const [front, setFront] = useState(0);
  const [motion] = useState(() => createPagerMotion(settings, setFront));
  useEffect(() => motion.listen(onRest), [motion, onRest]);
  useEffect(
    () => motion.configure({ count, pageWidth, width, end, interval }),
    [motion, count, pageWidth, width, end, interval],
  );
  useEffect(() => motion.stop, [motion]);
  useImperativeHandle(ref, () => ({ goTo: motion.goTo, next: motion.next }), [motion]);

  const [pan] = useState(() => panConfig(motion));
  const gesture = usePanGesture(pan);
  const places = placesOf(settings);
  const frontPlace = pageAt(front, places);

  return (
    <GestureDetector gesture={gesture} touchAction="pan-y">
      <View style={[styles.window, { width, height }]}>
        <View style={[styles.row, align === 'center' && { left: (width - pageWidth) / 2 }]}>
          {Array.from({ length: places }, (_, place) => {
            const isInFront = place === frontPlace;
            const distance = distanceOf(place, places, motion.shift, pageWidth, end);
            const shift = Animated.multiply(Animated.subtract(distance, place), pageWidth);
            return (
              <Animated.View
                key={place}
                aria-hidden={!isInFront}
                style={[
                  { width: pageWidth, height, zIndex: isInFront ? 1 : 0 },
                  { transform: [{ translateX: shift }] },
                ]}
              >
                <Animated.View style={look?.(distance)}>
                  <InFrontContext value={isInFront}>
                    {renderPage(pageAt(place, count), isInFront)}
                  </InFrontContext>
                </Animated.View>
              </Animated.View>
            );
          })}
        </View>
      </View>
    </GestureDetector>
  );
}

function distanceOf(
  place: number,
  places: number,
  shift: Animated.Value,
  pageWidth: number,
  end: PagerEnd,
): PageDistance {
  const distance = Animated.add(Animated.divide(shift, pageWidth), place);
  if (end !== 'LOOP') {
    return distance;
  }
  // A page that leaves on one side comes in again on the other.
  const half = places / 2;
  return Animated.add(Animated.modulo(Animated.add(distance, half), places), -half);
}

/** A drag up or down belongs to the page around the pager. */
const SLOP: [number, number] = [-10, 10];

function panConfig(motion: ReturnType<typeof createPagerMotion>) {
  return {
    activeOffsetX: SLOP,
    useAnimated: nativeDriver,
    onBegin: motion.touch,
    onActivate: motion.startDrag,
    onUpdate: nativeDriver
      ? Animated.event([{ nativeEvent: { handlerData: { translationX: motion.shift } } }], {
          useNativeDriver: true,
        })
      : ({ translationX }: { translationX: number }) => motion.shift.setValue(translationX),
    onDeactivate: ({ translationX, velocityX }: { translationX: number; velocityX: number }) =>
      motion.endDrag(translationX, velocityX),
    onFinalize: motion.letGo,
  };
}

const styles = StyleSheet.create({
  window: { overflow: 'hidden' },
  row: { flexDirection: 'row' },
});
