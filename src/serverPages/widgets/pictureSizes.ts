import { number, points } from '@/designsystem/styles/styleReaders';
import type { CarouselImage } from '@/network/wire/carousel';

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

/** The height at a given width, in the shape of the picture's own size. */
export function heightAt(
  width: number,
  image: Pick<CarouselImage, 'width' | 'height'> = {},
): number {
  return width / pictureShape({ width: image.width, height: image.height });
}

/** The picture's own size, made smaller where it would stick out. */
export function pictureSize(image: CarouselImage | undefined, widest: number) {
  const width = points(image?.width) || widest;
  const height = points(image?.height) || width / pictureShape({ aspectRatio: image?.aspectRatio });
  const scale = Math.min(widest / width, 1);
  return { width: width * scale, height: height * scale };
}
