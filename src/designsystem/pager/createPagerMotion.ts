import { Animated } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';
import {
  pageAt,
  placeAfterDrag,
  placeOfPage,
  stepFrom,
  withinEnds,
  type PagerShape,
} from './pagerRules';

export interface PagerSettings extends PagerShape {
  /** Milliseconds between two steps that the pager makes by itself; without it there are none. */
  interval?: number;
}

export type PagerMotion = ReturnType<typeof createPagerMotion>;

/**
 * Moves the pages of one pager: by drags, by its own steps and as it is told. `onFront` hears of a
 * place as soon as it is on its way to the front.
 */
export function createPagerMotion(first: PagerSettings, onFront: (place: number) => void) {
  // A phone moves the pages under a finger by itself and tells the app later. So each of the two
  // values has one writer, and the pages lie at their sum.
  const moved = new Animated.Value(0);
  const dragged = new Animated.Value(0);
  let settings = first;
  let front = 0;
  let restingPage = 0;
  let isTouched = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let onRest: ((page: number) => void) | undefined;

  function configure(next: PagerSettings): void {
    const isSameRow =
      next.pageWidth === settings.pageWidth &&
      next.count === settings.count &&
      next.end === settings.end;
    const page = pageAt(front, settings.count);
    settings = next;
    if (!isSameRow) {
      bringToFront(withinEnds(Math.min(page, next.count - 1), next));
      moved.setValue(-front * next.pageWidth);
      rest();
    }
    waitForStep();
  }

  function waitForStep(): void {
    clearTimeout(timer);
    const next = stepFrom(front, settings);
    if (settings.interval && next !== undefined && !isTouched) {
      timer = setTimeout(() => moveTo(next), settings.interval);
    }
  }

  function bringToFront(place: number): void {
    if (place !== front) {
      front = place;
      onFront(place);
    }
  }

  function rest(): void {
    const page = pageAt(front, settings.count);
    if (page !== restingPage) {
      restingPage = page;
      onRest?.(page);
    }
  }

  function moveTo(place: number): void {
    bringToFront(place);
    waitForStep();
    Animated.timing(moved, {
      toValue: -place * settings.pageWidth,
      duration: 350,
      easing: slowingDown,
      useNativeDriver: nativeDriver,
    }).start(({ finished }) => finished && rest());
  }

  return {
    /** How far the pages are shifted to the right. */
    shift: Animated.add(moved, dragged),
    /** What a finger adds to it. */
    dragged,
    configure,
    /** Told of each other page that comes to rest in front. */
    listen: (listener: typeof onRest) => {
      onRest = listener;
    },
    touch: () => {
      isTouched = true;
      clearTimeout(timer);
    },
    letGo: () => {
      isTouched = false;
      waitForStep();
    },
    /** Caught on their way, the pages go on from where they are. */
    startDrag: () => moved.stopAnimation(),
    endDrag: (distance: number, speed: number) => {
      // A phone does these three in one frame, and need not know where it has stopped the pages.
      moved.setOffset(distance);
      moved.flattenOffset();
      dragged.setValue(0);
      const { pageWidth } = settings;
      // From the page that was on its way, if one was: two quick swipes turn two pages.
      const position = front - distance / pageWidth;
      moveTo(placeAfterDrag({ position, speed: -speed / pageWidth, front }, settings));
    },
    goTo: (page: number) => moveTo(placeOfPage(page, front, settings)),
    next: () => moveTo(stepFrom(front, settings) ?? front),
    step: () => {
      const next = stepFrom(front, settings);
      if (next !== undefined && !isTouched) {
        moveTo(next);
      }
    },
    turn: (pages: 1 | -1) => moveTo(withinEnds(front + pages, settings)),
    stop: () => {
      clearTimeout(timer);
      moved.stopAnimation();
    },
  };
}

const slowingDown = (part: number) => 1 - (1 - part) ** 3;
