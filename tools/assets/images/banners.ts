import { bannerSizes } from '../../../backend/builders/banners.ts';
import { box, circle, sparkle } from '../geometry.ts';
import { palette } from '../palette.ts';
import { coin } from './motifs.ts';
import { area, picture, text, type Picture } from './svg.ts';

const { violet, white } = palette;

const grounds = [violet, '#0E9384', '#DD2590', '#E04F16'];

/**
 * Banners that only the server has. Each shows its number, so that one can tell them apart in a
 * carousel.
 */
export const hostedBanners: Record<string, Picture> = Object.fromEntries(
  bannerSizes.map(([width, height], index) => [
    `banner_${index + 1}.webp`,
    numbered(index + 1, width, height),
  ]),
);

function numbered(number: number, width: number, height: number): Picture {
  const unit = Math.min(width, height);
  return picture(
    width,
    height,
    area(box(0, 0, width, height), grounds[number % grounds.length]!) +
      area(circle(width * 0.84, height / 2, unit * 0.55), white, 0.08) +
      area(sparkle(width * 0.16, height * 0.24, unit * 0.07), white, 0.7) +
      text(String(number), width / 2, height / 2 + unit * 0.2, {
        size: unit * 0.6,
        color: white,
        weight: 700,
      }) +
      coin(width * 0.84, height * 0.76, unit * 0.1),
    2,
  );
}
