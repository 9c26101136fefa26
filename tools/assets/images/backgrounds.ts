/*
 * Composes background pictures from SVG shapes and exports them by file name. SVG paints in
 * document order, so shadows and gradients come first and whatever must cover them follows.
 */
import { box, circle } from '../geometry.ts';
import { palette } from '../palette.ts';
import { area, gradient, picture, stroke, type Picture } from './svg.ts';

const { white, green } = palette;

/** The zigzag lower edge of a receipt, with its shadow. */
function tornEdge(width: number): Picture {
  // One tooth is 4.8 + 2.4 + 4.8 = 12 wide and ends at the height where it began, so teeth can be
  // joined without a step.
  const tooth = 'l4.8 4.8q1.2 1.2 2.4 0l4.8 -4.8';
  // The width must be a multiple of 12: 312 gives 26 teeth and 360 gives 30. `repeat` drops a
  // fraction, which would leave the edge short of the right side.
  const paper = `M0 0V3${tooth.repeat(width / 12)}V0z`;
  const blur = '<filter id="blur"><feGaussianBlur stdDeviation="1.5"/></filter>';
  const shadow = `<g filter="url(#blur)" transform="translate(0 2)">${area(paper, palette.ink, 0.2)}</g>`;
  return picture(width, 16, blur + shadow + area(paper, white));
}

type Faces = { top: string; left: string; right: string };

/** A cube with rounded corners, seen from above one of its edges. */
function cube({ top, left, right }: Faces): Picture {
  // The stroke has the colour of its face, and its round joins make the corners. It adds 1.5 on
  // each side, so the gap of 4 between the lower faces shrinks to 1.
  const face = (d: string, color: string) =>
    `<path d="${d}" fill="${color}" stroke="${color}" stroke-width="3" stroke-linejoin="round"/>`;
  return picture(
    64,
    64,
    face('M32 6 55 18.5 32 31 9 18.5z', top) +
      face('M8 23.5 30 35.5V58.5L8 46z', left) +
      face('M56 23.5 34 35.5V58.5L56 46z', right),
  );
}

/** Faint rounded frames inside each other, which give the scanner an impression of depth. */
const scannerRings = [150, 116, 84, 54]
  .map((half, ring) =>
    stroke(
      box(160 - half, 160 - half, 2 * half, 2 * half, half * 0.28),
      white,
      1.5,
      0.08 + ring * 0.04,
    ),
  )
  .join('');

/**
 * Each dot is x, y and radius. The position in the list sets the colour, white first and then
 * green by turns, so inserting a dot recolours those after it.
 */
const scannerDots = [
  [34, 52, 5],
  [288, 40, 7],
  [300, 262, 4],
  [26, 236, 8],
  [64, 294, 4],
] as const;

/**
 * A gradient's name must match the `url(#…)` that fills the box, as with "sky" and "shade".
 */
export const backgrounds: Record<string, Picture> = {
  'receiptExpanded.webp': tornEdge(312),
  'receiptCollapsed.webp': tornEdge(360),
  'qrScannerBg.webp': picture(
    320,
    320,
    scannerRings +
      scannerDots
        .map(([x, y, r], dot) => area(circle(x, y, r), dot % 2 ? green : white, 0.35))
        .join(''),
    2,
  ),
  'blue_bg.webp': picture(
    360,
    780,
    gradient('sky', [
      [0, '#B9D3FF'],
      [0.45, '#E3EDFF'],
      [1, '#F5F8FF'],
    ]) +
      area(box(0, 0, 360, 780), 'url(#sky)') +
      area(circle(330, 40, 150), white, 0.22) +
      area(circle(20, 250, 110), white, 0.18),
    1,
  ),
  'shadow_bg_image.webp': picture(
    180,
    320,
    gradient('shade', [
      [0, '#000000', 0.25],
      [0.25, '#000000', 0],
      [0.55, '#000000', 0],
      [1, '#000000', 0.75],
    ]) + area(box(0, 0, 180, 320), 'url(#shade)'),
    1,
  ),
  'purple_green_cube.png': cube({ top: green, left: palette.iris, right: palette.violet }),
  'green_pink_cube.png': cube({ top: '#FAA7E0', left: green, right: palette.leaf }),
};
