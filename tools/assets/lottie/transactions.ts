import { circle, sparkle } from '../geometry.ts';
import { line } from '../icons/glyphs.ts';
import { palette } from '../palette.ts';
import { group, keys, shape, type Animation, type Node } from './builder.ts';

const { violet, iris, lilac, mist, white, green, success, red, amber } = palette;

const size = 400;
const centre = 200;

/** Sparkles and dots that fly out of the middle and fade. */
export function burst(x: number, y: number, start: number, reach: number): Node[] {
  const colors = [green, violet, iris, success];
  return Array.from({ length: 12 }, (_, index) => {
    const angle = (index / 12) * 2 * Math.PI + 0.2;
    const far = reach * (index % 2 ? 1 : 0.8);
    const out = (part: number): readonly [number, number] => [
      x + Math.cos(angle) * far * part,
      y + Math.sin(angle) * far * part,
    ];
    return shape(index % 3 ? circle(0, 0, 5) : sparkle(0, 0, 13), {
      fill: colors[index % colors.length],
      move: keys([start, out(0.5)], [start + 34, out(1), 'out']),
      scale: keys([start, 0], [start + 10, 1, 'out'], [start + 34, 0, 'in']),
    });
  });
}

/** A disc that springs up with a ring running out from it. */
export function springDisc(x: number, y: number, r: number, color: string, start = 0): Node[] {
  return [
    shape(circle(0, 0, r), {
      fill: color,
      move: [x, y],
      scale: keys([start + 10, 0.9], [start + 46, 1.65, 'out']),
      opacity: keys([start + 8, 0], [start + 12, 0.3], [start + 46, 0]),
    }),
    shape(circle(0, 0, r), {
      fill: color,
      move: [x, y],
      scale: keys([start, 0], [start + 22, 1, 'spring']),
    }),
  ];
}

export function drawnTick(x: number, y: number, reach: number, start: number): Node {
  return shape('M-0.42 0.03L-0.12 0.33L0.44-0.3', {
    stroke: white,
    width: 0.17,
    draw: keys([start, [0, 0]], [start + 16, [0, 1], 'out']),
    move: [x, y],
    scale: reach,
  });
}

const succeeded: Animation = {
  width: size,
  height: size,
  frames: 90,
  parts: [
    ...burst(centre, centre, 16, 172),
    ...springDisc(centre, centre, 92, success),
    drawnTick(centre, centre, 110, 16),
  ],
};

const failed: Animation = {
  width: size,
  height: size,
  frames: 84,
  parts: [
    group(
      [
        ...springDisc(centre, centre, 92, red),
        shape('M-34-34L34 34', {
          stroke: white,
          width: 18,
          move: [centre, centre],
          draw: keys([16, [0, 0]], [26, [0, 1], 'out']),
        }),
        shape('M34-34L-34 34', {
          stroke: white,
          width: 18,
          move: [centre, centre],
          draw: keys([25, [0, 0]], [35, [0, 1], 'out']),
        }),
      ],
      {
        move: keys(
          [36, [0, 0]],
          [41, [-12, 0]],
          [47, [10, 0]],
          [53, [-6, 0]],
          [59, [3, 0]],
          [64, [0, 0]],
        ),
      },
    ),
  ],
};

/** A clock whose hands go once round and come to rest: the money is on its way. */
const pending: Animation = {
  width: size,
  height: size,
  frames: 120,
  parts: [
    ...springDisc(centre, centre, 92, amber),
    shape('M0 0V-46', {
      stroke: white,
      width: 14,
      move: [centre, centre],
      turn: keys([22, 0], [112, 720]),
      opacity: keys([12, 0], [20, 1]),
    }),
    shape('M0 0H32', {
      stroke: white,
      width: 14,
      move: [centre, centre],
      turn: keys([22, -60], [112, 0]),
      opacity: keys([12, 0], [20, 1]),
    }),
  ],
};

/** A coin that turns on its edge between two rings running against each other. */
const processing: Animation = {
  width: 500,
  height: 500,
  frames: 120,
  parts: [
    shape(circle(0, 0, 128), {
      fill: mist,
      move: [250, 250],
      scale: keys([0, 1], [60, 1.08], [120, 1]),
    }),
    shape(circle(0, 0, 108), {
      stroke: violet,
      width: 7,
      draw: [0, 0.28],
      move: [250, 250],
      turn: keys([0, 0], [120, 360, 'linear']),
    }),
    shape(circle(0, 0, 108), {
      stroke: green,
      width: 7,
      draw: [0, 0.12],
      move: [250, 250],
      turn: keys([0, 180], [120, 540, 'linear']),
    }),
    shape(circle(0, 0, 90), {
      stroke: lilac,
      width: 5,
      draw: [0, 0.4],
      move: [250, 250],
      turn: keys([0, 360], [120, 0, 'linear']),
    }),
    group(
      [
        shape(circle(0, 0, 62), { fill: violet }),
        shape(circle(0, 0, 50), { stroke: white, width: 3, opacity: 0.45 }),
        group([shape(line.rupee, { stroke: white, width: 2.4, move: [-12, -12] })], { scale: 3 }),
      ],
      {
        move: [250, 250],
        scale: keys(
          [0, [1, 1]],
          [30, [0.05, 1], 'in'],
          [60, [1, 1], 'out'],
          [90, [0.05, 1], 'in'],
          [120, [1, 1], 'out'],
        ),
      },
    ),
  ],
};

export const transactions: Record<string, Animation> = {
  'txn_success.lottie': succeeded,
  'txn_processing.lottie': processing,
  'txn_pending.lottie': pending,
  'txn_failed.lottie': failed,
};
