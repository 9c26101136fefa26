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
  /** Milliseconds between the steps that the pager makes by itself. Without it, there are none. */
  interval?: number;
}

export type PagerMotion = ReturnType<typeof createPagerMotion>;

/**
 * Moves the pages of one pager: when the user drags them, when a caller asks for a page, and by
 * itself. `onFront` is called with a place as soon as that place starts to move to the front.
 */
export function createPagerMotion(first: PagerSettings, onFront: (place: number) => void) {
  // While the user drags the pages, native code moves them, and JavaScript is told later. So their
  // position is the sum of two values: native code changes `dragged`, this code changes `moved`.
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
    /** The part of `shift` that comes from the current drag. */
    dragged,
    configure,
    /** Sets the function that is called when another page has come to rest in front. */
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
    /** If the pages are still moving, they stop, and the drag moves them on from there. */
    startDrag: () => moved.stopAnimation(),
    endDrag: (distance: number, speed: number) => {
      // These three calls add the drag to `moved`. Native code runs them in one frame, and
      // JavaScript doesn't have to know where the pages had stopped.
      moved.setOffset(distance);
      moved.flattenOffset();
      dragged.setValue(0);
      const { pageWidth } = settings;
      // The pages may still be moving to `front`. The drag counts from there, so two quick swipes
      // turn two pages.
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
