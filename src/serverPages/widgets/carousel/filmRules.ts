import { number } from '@/designsystem/styles/styleReaders';
import type { FilmItemValue } from '@/network/wire/carousel';
import { pictureShape } from '../pictureSizes';

/** Only the film in front and its neighbours have a player. */
export function hasPlayer(film: number, front: number): boolean {
  return Math.abs(film - front) <= 1;
}

export type FilmEvent = 'VIDEO_STARTED' | 'VIDEO_WATCHED' | 'VIDEO_FINISHED';

/** The events to report at this position. Each is reported once, even if the film plays again. */
export function newlyReached(
  alreadyReported: ReadonlySet<FilmEvent>,
  seconds: number,
): FilmEvent[] {
  const reached: FilmEvent[] = [];
  if (seconds > 0) {
    reached.push('VIDEO_STARTED');
  }
  if (seconds >= 6) {
    reached.push('VIDEO_WATCHED');
  }
  return reached.filter((event) => !alreadyReported.has(event));
}

/** The aspect ratio of a film. If the film has none, that of its poster is used. */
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
