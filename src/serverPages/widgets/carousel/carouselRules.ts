import type { PageLook } from '@/designsystem/pager/Pager';
import { number } from '@/designsystem/styles/styleReaders';
import type { CarouselItem, CarouselWidgetData } from '@/network/wire/carousel';
import { textOf } from '@/platform/json';

export type Presentation =
  | 'PARALLAX'
  | 'MULTIPLE'
  | 'FILMS'
  | 'STACK'
  | 'BANNERS'
  | 'LEFT_ALIGNED'
  | 'PLAIN';

type Kind = Pick<CarouselWidgetData, 'carouselBehaviour' | 'carouselScrollType'>;

/** The first row that matches decides. */
const presentations: readonly [Kind, Presentation][] = [
  [{ carouselBehaviour: 'GLIDE_DECK' }, 'PARALLAX'],
  [{ carouselBehaviour: 'MULTIPLE' }, 'MULTIPLE'],
  [{ carouselScrollType: 'VIDEO_SNAP' }, 'FILMS'],
  [{ carouselBehaviour: 'STACK' }, 'STACK'],
  [{ carouselBehaviour: 'MULTI_BANNER' }, 'BANNERS'],
  [{ carouselScrollType: 'SNAP' }, 'LEFT_ALIGNED'],
];

/** Decides how a carousel is drawn. */
export function presentationOf({ carouselBehaviour, carouselScrollType }: Kind): Presentation {
  const row = presentations.find(([kind]) =>
    kind.carouselBehaviour
      ? kind.carouselBehaviour === carouselBehaviour
      : kind.carouselScrollType === carouselScrollType,
  );
  return row?.[1] ?? 'PLAIN';
}

/** The file names of all pictures. When they change, a carousel starts at its first page again. */
export function concatImageUrl(items: readonly CarouselItem[]): string {
  return items.map(({ value }) => fileName(value?.primaryImage?.source)).join('');
}

/** The file names of all films, for the same purpose. */
export function concatFilmUrl(items: readonly CarouselItem[]): string {
  return items.map(({ value }) => fileName(value?.videoSrc)).join('');
}

function fileName(address?: string): string {
  const text = textOf(address);
  return text.slice(text.lastIndexOf('/') + 1);
}

/** Makes the pages at the sides smaller, and moves them `by` points towards the page in front. */
export function movedCloser(by: number): PageLook {
  return (distance) => ({
    transform: [
      { translateX: distance.interpolate({ inputRange: [-1, 1], outputRange: [by, -by] }) },
      {
        scale: distance.interpolate({
          inputRange: [-1, 0, 1],
          outputRange: [0.9, 1, 0.9],
          extrapolate: 'clamp',
        }),
      },
    ],
  });
}

const SHORTEST_STEP = 500;
/** A timer for more milliseconds than this would run out at once. */
const LONGEST_STEP = 2 ** 31 - 1;

/**
 * Milliseconds between two steps of a carousel. The server's wish is kept within sensible limits.
 */
export function stepTime(wanted: number | undefined, usual: number): number {
  const time = number(wanted) ?? 0;
  return time > 0 ? Math.min(Math.max(time, SHORTEST_STEP), LONGEST_STEP) : usual;
}
