/*
 * Builds the animations for reading a QR code and for linking a device. The scanner and the
 * processing animation draw the same code from `finders`, `modules` and `frame`, so a change to
 * these shows in both. In the third animation the three messages start 40 frames apart and travel
 * for 40 frames, so one follows directly on another. The shield swells in frames 20, 60 and 100,
 * just when a message is halfway, at x = 160, behind it.
 */
import { box, circle } from '../geometry.ts';
import { line, solid } from '../icons/glyphs.ts';
import { palette } from '../palette.ts';
import { group, keys, shape, type Animation, type Node } from './builder.ts';

const { deep, violet, iris, lilac, mist, white, green, success } = palette;

/**
 * Top left corners of the three large squares. Each square takes up 40 by 40, so the first spans
 * 72 to 112 in both directions.
 */
const finders = [
  [72, 72],
  [136, 72],
  [72, 136],
] as const;

/**
 * Top left corners of the small squares, each 12 by 12. They have to stay clear of the areas of
 * `finders`. Their order matters only for the colours in `processing`.
 */
const modules = [
  [136, 136],
  [152, 136],
  [168, 152],
  [136, 168],
  [152, 160],
  [168, 136],
  [168, 168],
  [120, 104],
  [120, 120],
  [120, 152],
  [104, 120],
  [120, 72],
  [152, 120],
] as const;

function finder(x: number, y: number): Node {
  // The stroke of 6 reaches 3 to either side of its outline, so the inset of 3 makes the outer
  // edge run from x to x + 40. The inner square has 13 on each side: 13 + 14 + 13 = 40.
  return group([
    shape(box(x + 3, y + 3, 34, 34, 8), { stroke: deep, width: 6 }),
    shape(box(x + 13, y + 13, 14, 14, 4), { fill: violet }),
  ]);
}

/**
 * Scaling by 10 and moving by 4 takes the point (12, 12) to 124, the middle of the 248 wide
 * canvas. `scanner` wraps this shape in a group to make it pulse around that same point.
 */
const frame = shape(line.corners, { stroke: violet, width: 0.9, scale: 10, move: [4, 4] });

/** A QR code in a viewfinder, over which a line of light moves down and up. */
const scanner: Animation = {
  width: 248,
  height: 248,
  frames: 120,
  parts: [
    ...finders.map(([x, y]) => finder(x, y)),
    ...modules.map(([x, y]) => shape(box(x, y, 12, 12, 3), { fill: deep })),
    group([frame], { pivot: [124, 124], scale: keys([0, 1], [60, 0.96], [120, 1]) }),
    group(
      [
        shape(box(36, -12, 176, 24, 12), { fill: green, opacity: 0.35 }),
        shape('M36 0H212', { stroke: palette.leaf, width: 5 }),
      ],
      { move: keys([0, [0, 66]], [60, [0, 182]], [120, [0, 66]]) },
    ),
  ],
};

/** The squares of a QR code flicker in a wave while the code is being read. */
const processing: Animation = {
  width: 248,
  height: 248,
  frames: 90,
  parts: [
    ...finders.map(([x, y]) => finder(x, y)),
    ...modules.map(([x, y], index) => {
      // The sum x + y grows towards the bottom right, so the wave runs diagonally. The square at
      // (120, 72) starts at about frame 4.5 and the one at (168, 168) at about 39. That last one
      // ends near frame 75, within the 90 available.
      const start = 4 + ((x + y - 190) / 150) * 36;
      // The square is drawn around the origin and moved by half its size, so that it shrinks
      // towards its own middle.
      return shape(box(-6, -6, 12, 12, 3), {
        fill: index % 3 ? deep : violet,
        move: [x + 6, y + 6],
        scale: keys([start, 1], [start + 16, 0.35], [start + 36, 1, 'spring']),
        opacity: keys([start, 1], [start + 16, 0.4], [start + 36, 1]),
      });
    }),
    frame,
  ],
};

/** Messages travel from the phone to the bank. The shield between them stands for security. */
const binding: Animation = {
  width: 320,
  height: 240,
  frames: 120,
  parts: [
    shape(circle(160, 118, 104), { fill: mist }),
    shape('M112 120H208', { stroke: lilac, width: 5 }),
    ...[0, 40, 80].map((start) =>
      shape(circle(0, 0, 6), {
        fill: violet,
        move: keys([start, [108, 120]], [start + 40, [212, 120], 'linear']),
        opacity: keys([start, 0], [start + 8, 1], [start + 32, 1], [start + 40, 0]),
      }),
    ),
    shape(box(46, 58, 66, 124, 14), { fill: deep }),
    shape(box(51, 63, 56, 114, 10), { fill: white }),
    shape('M64 84h30M64 100h20', { stroke: lilac, width: 7 }),
    shape(box(63, 144, 32, 14, 7), { fill: green }),
    group([shape(solid.bank, { fill: deep })], { move: [204, 76], scale: 3.6 }),
    group(
      [
        shape(circle(0, 0, 25), { fill: white }),
        shape(circle(0, 0, 20), { fill: success }),
        group([shape(line.shieldTick, { stroke: white, width: 2.2, move: [-12, -12] })], {
          scale: 1.1,
        }),
      ],
      {
        move: [160, 120],
        scale: keys([0, 1], [20, 1.12], [40, 1], [60, 1.12], [80, 1], [100, 1.12], [120, 1]),
      },
    ),
    ...[0, 60].map((start) =>
      shape(circle(0, 0, 26), {
        stroke: iris,
        width: 3,
        move: [160, 120],
        scale: keys([start, 1], [start + 58, 1.7, 'out']),
        opacity: keys([start, 0], [start + 4, 0.8], [start + 58, 0]),
      }),
    ),
  ],
};

export const scanning: Record<string, Animation> = {
  'QRscanner.lottie': scanner,
  'Qr_processing.lottie': processing,
  'DeviceBinding.lottie': binding,
};
