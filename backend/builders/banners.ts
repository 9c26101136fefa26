import type { ImageValue } from '@/network/wire/value';
import { picture } from './widgets.ts';

/** Width and height of each numbered banner of the asset host, beginning with banner 1. */
export const bannerSizes = [
  [328, 164],
  [328, 164],
  [328, 164],
  [216, 216],
  [216, 216],
  [216, 216],
  [140, 200],
  [140, 200],
  [140, 200],
  [328, 72],
  [328, 207],
  [360, 480],
] as const;

/** The picture of banner 1 to 12. It has its own size unless `options` set another. */
export function banner(
  origin: string,
  number: number,
  options: Omit<ImageValue, 'source'> = {},
): ImageValue {
  const [width, height] = bannerSizes[number - 1]!;
  const alternateText = `Banner ${number}`;
  return picture(origin, `banner_${number}.webp`, { width, height, alternateText, ...options });
}

/** The address of film 1 to 3. Each film is in 16:9 and counts its eight seconds on screen. */
export const film = (origin: string, number: number) => `${origin}/films/${number}.mp4`;
