import { number, points } from '@/designsystem/styles/styleReaders';
import type { CarouselImage, CarouselItem, CarouselWidgetData } from '@/network/wire/carousel';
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

/** The first row that fits decides. */
const presentations: readonly [Kind, Presentation][] = [
  [{ carouselBehaviour: 'GLIDE_DECK' }, 'PARALLAX'],
  [{ carouselBehaviour: 'MULTIPLE' }, 'MULTIPLE'],
  [{ carouselScrollType: 'VIDEO_SNAP' }, 'FILMS'],
  [{ carouselBehaviour: 'STACK' }, 'STACK'],
  [{ carouselBehaviour: 'MULTI_BANNER' }, 'BANNERS'],
  [{ carouselScrollType: 'SNAP' }, 'LEFT_ALIGNED'],
];

/** How a carousel is drawn. */
export function presentationOf({ carouselBehaviour, carouselScrollType }: Kind): Presentation {
  const row = presentations.find(([kind]) =>
    kind.carouselBehaviour
      ? kind.carouselBehaviour === carouselBehaviour
      : kind.carouselScrollType === carouselScrollType,
  );
  return row?.[1] ?? 'PLAIN';
}

/** The file names of all pictures: with others, a carousel starts anew at its first page. */
export function concatImageUrl(items: readonly CarouselItem[]): string {
  return items.map(({ value }) => fileName(value?.primaryImage?.source)).join('');
}

/** The same for films. */
export function concatFilmUrl(items: readonly CarouselItem[]): string {
  return items.map(({ value }) => fileName(value?.videoSrc)).join('');
}

function fileName(address?: string): string {
  const text = textOf(address);
  return text.slice(text.lastIndexOf('/') + 1);
}

/** A higher picture would push the rest of its page out of reach. */
const NARROWEST = 1 / 5;

/** Width by height of a picture. A side that is missing counts as 1. */
export function pictureShape({
  aspectRatio,
  width,
  height,
}: Pick<CarouselImage, 'aspectRatio' | 'width' | 'height'>): number {
  const shape = number(aspectRatio) || (number(width) || 1) / (number(height) || 1);
  return shape > 0 ? Math.max(shape, NARROWEST) : 1;
}

/** What a picture without a text of its own is called: "2 of 5". */
export function placeName(page: number, count: number): string {
  return `${page + 1} of ${count}`;
}

/** The picture's own size, made smaller where it would stick out. */
export function pictureSize(image: CarouselImage | undefined, widest: number) {
  const width = points(image?.width) || widest;
  const height = points(image?.height) || width / pictureShape({ aspectRatio: image?.aspectRatio });
  const scale = Math.min(widest / width, 1);
  return { width: width * scale, height: height * scale };
}

const SHORTEST_STEP = 500;
/** A timer for more milliseconds runs out at once. */
const LONGEST_STEP = 2 ** 31 - 1;

/** Milliseconds between two steps that a carousel makes by itself, as the server wants it. */
export function stepTime(wanted: number | undefined, usual: number): number {
  const time = number(wanted) ?? 0;
  return time > 0 ? Math.min(Math.max(time, SHORTEST_STEP), LONGEST_STEP) : usual;
}
