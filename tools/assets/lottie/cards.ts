import { box, circle, sparkle } from '../geometry.ts';
import { palette } from '../palette.ts';
import { group, keys, shape, type Animation, type Motion, type Node } from './builder.ts';
import { burst, drawnTick, springDisc } from './transactions.ts';

const { deep, violet, lilac, mist, white, green, success } = palette;

/** A payment card of 200 × 126, centred on the origin. */
function card(color: string, accent: string, motion: Motion): Node {
  return group(
    [
      shape(box(-100, -63, 200, 126, 18), { fill: color }),
      shape('M8-63h74a18 18 0 0 1 18 18v90a18 18 0 0 1-18 18h-134z', { fill: white, opacity: 0.1 }),
      shape(box(-82, -38, 32, 24, 6), { fill: accent }),
      shape('M-78 22h70M-78 40h38', { stroke: white, width: 8, opacity: 0.85 }),
      shape(sparkle(66, 34, 20), { fill: accent }),
    ],
    motion,
  );
}

/** A card application in progress: lines are written on the form while the card floats above it. */
const application: Animation = {
  width: 320,
  height: 320,
  frames: 120,
  parts: [
    shape(circle(160, 160, 136), { fill: mist }),
    shape(box(84, 128, 152, 150, 16), { fill: white }),
    ...[198, 222, 246].map((y, row) =>
      group([
        shape(`M106 ${y}h108`, { stroke: lilac, width: 9, opacity: 0.6 }),
        shape(`M106 ${y}h108`, {
          stroke: row === 2 ? palette.leaf : violet,
          width: 9,
          draw: keys([row * 18, [0, 0]], [row * 18 + 30, [0, 1]], [100, [0, 1]], [118, [1, 1]]),
        }),
      ]),
    ),
    card(deep, green, {
      move: keys([0, [160, 118]], [60, [160, 106]], [120, [160, 118]]),
      turn: keys([0, -4], [60, 2], [120, -4]),
      scale: 0.94,
    }),
  ],
};

/**
 * The new card turns to its front, and a tick shows that the application succeeded. At the end both
 * move up, because the texts below them do so too.
 */
function allocated(color: string, accent: string): Animation {
  const parts = [
    shape(circle(0, 0, 150), {
      fill: mist,
      move: [200, 200],
      scale: keys([0, 0.6], [26, 1, 'out']),
      opacity: keys([0, 0], [14, 1]),
    }),
    ...burst(200, 190, 40, 186),
    card(color, accent, {
      move: keys([0, [200, 250]], [34, [200, 190], 'out']),
      scale: keys([0, [0.05, 1.1]], [34, [1.2, 1.2], 'spring']),
      turn: keys([0, -10], [34, -4, 'out']),
      opacity: keys([0, 0], [8, 1]),
    }),
    ...springDisc(298, 268, 36, success, 42),
    drawnTick(298, 268, 43, 56),
  ];
  const makeRoom: Motion = {
    pivot: [200, 200],
    move: keys([90, [0, 0]], [114, [0, -78]]),
    scale: keys([90, 1], [114, 0.8]),
  };
  return { width: 400, height: 400, frames: 116, parts: [group(parts, makeRoom)] };
}

/**
 * A tile of the card grid: the card appears, and its progress bar fills up to `part` and stays
 * there.
 */
function tile(color: string, accent: string, part: number): Animation {
  const start = 24;
  const length = 216;
  const fill = `M52 258h${length * part}`;
  return {
    width: 320,
    height: 320,
    frames: 100,
    parts: [
      shape(box(0, 0, 320, 320, 32), { fill: mist }),
      card(color, accent, {
        move: keys([0, [160, 170]], [start + 4, [160, 130], 'out']),
        scale: keys([0, 0.85], [start + 4, 1.05, 'spring']),
        opacity: keys([0, 0], [12, 1]),
      }),
      shape(`M52 258h${length}`, { stroke: lilac, width: 16 }),
      ...(part > 0
        ? [
            shape(fill, {
              stroke: color,
              width: 16,
              draw: keys([start, [0, 0]], [start + 50, [0, 1], 'out']),
            }),
            shape(circle(0, 0, 14), {
              fill: accent,
              stroke: white,
              width: 5,
              move: keys([start, [52, 258]], [start + 50, [52 + length * part, 258], 'out']),
              scale: keys(
                [start, 0],
                [start + 10, 1],
                [start + 50, 1],
                [start + 60, 1.25],
                [start + 72, 1],
              ),
            }),
          ]
        : [
            shape(circle(0, 0, 14), {
              fill: accent,
              stroke: white,
              width: 5,
              move: [52, 258],
              scale: keys(
                [start, 0],
                [start + 14, 1, 'spring'],
                [start + 34, 1.3],
                [start + 54, 1],
              ),
            }),
          ]),
    ],
  };
}

const berry = '#9E165F';
const blush = '#FAA7E0';

export const cards: Record<string, Animation> = {
  'card_application_processing.lottie': application,
  'axis_card_processed.lottie': allocated(berry, blush),
  'utkarsh_card_processed.lottie': allocated(violet, green),
  'bento_card_init.lottie': tile(violet, green, 0),
  'bento_card_progress_70.lottie': tile(violet, green, 0.7),
  'bento_card_progress_90.lottie': tile(violet, green, 0.9),
  'bento_card_progress_axis_70.lottie': tile(berry, blush, 0.7),
  'bento_card_progress_axis_90.lottie': tile(berry, blush, 0.9),
};
