import { Animated } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';
import { pageAt, placeAfterDrag, placeOfPage, stepFrom, type PagerShape } from './pagerRules';

export interface PagerSettings extends PagerShape {
  /** Milliseconds between two steps that the pager makes by itself; without it there are none. */
  interval?: number;
}

/**
 * Moves the pages of one pager: by drags, by its own steps and as it is told. `onFront` hears of a
 * place as soon as it is on its way to the front.
 */
export function createPagerMotion(first: PagerSettings, onFront: (place: number) => void) {
  /** How far the pages are shifted to the right. */
  const shift = new Animated.Value(0);
  let settings = first;
  let front = 0;
  let restingPage = 0;
  let isTouched = false;
  /** In places, where the drag under way has begun. */
  let dragStart = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let onRest: ((page: number) => void) | undefined;

  function configure(next: PagerSettings): void {
    const isOtherWidth = next.pageWidth !== settings.pageWidth;
    settings = next;
    const last = Math.max(next.count - 1, 0);
    if (next.end !== 'LOOP' && front > last) {
      moveTo(last);
    } else if (isOtherWidth) {
      shift.setValue(-front * next.pageWidth);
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

  function moveTo(place: number): void {
    if (place !== front) {
      front = place;
      onFront(place);
    }
    waitForStep();
    Animated.timing(shift, {
      toValue: -place * settings.pageWidth,
      duration: 350,
      easing: slowingDown,
      useNativeDriver: nativeDriver,
    }).start(({ finished }) => {
      const page = pageAt(place, settings.count);
      if (finished && page !== restingPage) {
        restingPage = page;
        onRest?.(page);
      }
    });
  }

  return {
    shift,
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
    startDrag: () => {
      dragStart = front;
      // Caught on their way, the pages go on from where they are.
      shift.stopAnimation((value) => {
        dragStart = -value / settings.pageWidth;
      });
      shift.extractOffset();
    },
    endDrag: (distance: number, speed: number) => {
      shift.flattenOffset();
      const { pageWidth } = settings;
      const position = dragStart - distance / pageWidth;
      moveTo(placeAfterDrag({ position, speed: -speed / pageWidth, front }, settings));
    },
    goTo: (page: number) => moveTo(placeOfPage(page, front, settings)),
    next: () => moveTo(stepFrom(front, settings) ?? front),
    stepBy: (pages: number) =>
      moveTo(placeAfterDrag({ position: front + pages, speed: 0, front }, settings)),
    stop: () => {
      clearTimeout(timer);
      shift.stopAnimation();
    },
  };
}

const slowingDown = (part: number) => 1 - (1 - part) ** 3;
