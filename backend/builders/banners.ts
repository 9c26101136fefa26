import type { ImageValue } from '@/network/wire/value';
import { picture } from './widgets.ts';

/** Width and height of each numbered banner of the asset host: three of a shape, then one of each. */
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

/** Banner 1 to 12, in its own size unless `options` name another. */
export function banner(
  origin: string,
  number: number,
  options: Omit<ImageValue, 'source'> = {},
): ImageValue {
  const [width, height] = bannerSizes[number - 1]!;
  const alternateText = `Banner ${number}`;
  return picture(origin, `banner_${number}.webp`, { width, height, alternateText, ...options });
}

/** Film 1 to 3: each lasts eight seconds, shows them, and is 16 wide by 9 high. */
export const film = (origin: string, number: number) => `${origin}/films/${number}.mp4`;
