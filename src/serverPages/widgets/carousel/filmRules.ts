import { number } from '@/designsystem/styles/styleReaders';
import type { FilmItemValue } from '@/network/wire/carousel';
import { pictureShape } from '../pictureSizes';

/** Films further off than the next one have no player. */
export function hasPlayer(film: number, front: number): boolean {
  return Math.abs(film - front) <= 1;
}

export type FilmEvent = 'VIDEO_STARTED' | 'VIDEO_WATCHED' | 'VIDEO_FINISHED';

/** What a film has reached is told once, however often it plays. */
export function newlyReached(told: ReadonlySet<FilmEvent>, seconds: number): FilmEvent[] {
  const reached: FilmEvent[] = [];
  if (seconds > 0) {
    reached.push('VIDEO_STARTED');
  }
  if (seconds >= 6) {
    reached.push('VIDEO_WATCHED');
  }
  return reached.filter((event) => !told.has(event));
}

/** Width by height: the film's own, else its poster's. */
export function filmShape({ aspectRatio, thumbnail }: FilmItemValue): number {
  if ((number(aspectRatio) ?? 0) > 0) {
    return pictureShape({ aspectRatio });
  }
  return thumbnail?.width && thumbnail.height ? pictureShape(thumbnail) : 16 / 9;
}

export function filmWidth(first: FilmItemValue | undefined, windowWidth: number): number {
  const share = number(first?.windowWidthPercentage) ?? 0;
  return share > 0 ? windowWidth * Math.min(share, 1) : windowWidth - 80;
}
