import { number, points } from '@/designsystem/styles/styleReaders';
import type { CarouselImage } from '@/network/wire/carousel';

/** The lowest aspect ratio. A taller picture would push the rest of the page out of reach. */
const MIN_RATIO = 1 / 5;

/** The aspect ratio of a picture. A missing width or height counts as 1. */
export function pictureShape({
  aspectRatio,
  width,
  height,
}: Pick<CarouselImage, 'aspectRatio' | 'width' | 'height'>): number {
  const shape = number(aspectRatio) || (number(width) || 1) / (number(height) || 1);
  return shape > 0 ? Math.max(shape, MIN_RATIO) : 1;
}

/**
 * The height of a picture that is drawn with this width. The picture's `aspectRatio` isn't used.
 */
export function heightAt(
  width: number,
  image: Pick<CarouselImage, 'width' | 'height'> = {},
): number {
  return width / pictureShape({ width: image.width, height: image.height });
}

/** The size of a picture, scaled down if it is wider than `widest`. */
export function pictureSize(image: CarouselImage | undefined, widest: number) {
  const width = points(image?.width) || widest;
  const height = points(image?.height) || width / pictureShape({ aspectRatio: image?.aspectRatio });
  const scale = Math.min(widest / width, 1);
  return { width: width * scale, height: height * scale };
}
