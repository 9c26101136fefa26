import { circle, sparkle } from '../geometry.ts';
import { line } from '../icons/glyphs.ts';
import { palette } from '../palette.ts';
import { group, keys, shape, type Animation, type Node } from './builder.ts';

const { violet, iris, lilac, mist, white, green, success, red, amber } = palette;

const size = 400;
const centre = 200;

/** Sparkles and dots that fly out from the middle and fade. */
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

/** A disc that pops up while a ring spreads out from it. */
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

/** A coin with a rupee sign, centred on the origin. */
const coin = group([
  shape(circle(0, 0, 62), { fill: violet }),
  shape(circle(0, 0, 50), { stroke: white, width: 3, opacity: 0.45 }),
  group([shape(line.rupee, { stroke: white, width: 2.4, move: [-12, -12] })], { scale: 3 }),
]);

/** The frame in which the coin shows its other side. */
const turned = 12;

/**
 * The coin turns over and shows the result of the payment. At the end it moves up, because the
 * texts below it do so too.
 */
function outcome(color: string, sign: readonly Node[], around: readonly Node[] = []): Node {
  return group(
    [
      ...around,
      shape(circle(0, 0, 96), {
        fill: color,
        scale: keys([turned, 0.9], [turned + 40, 1.7, 'out']),
        opacity: keys([turned, 0], [turned + 4, 0.3], [turned + 40, 0]),
      }),
      group([coin], {
        scale: keys([0, [1.3, 1.3]], [turned, [0.05, 1.5], 'in']),
        opacity: keys([0, 0], [4, 1], [turned, 1], [turned + 1, 0]),
      }),
      group([shape(circle(0, 0, 96), { fill: color }), ...sign], {
        scale: keys([turned, [0.05, 1]], [turned + 18, [1, 1], 'spring']),
        opacity: keys([turned - 1, 0], [turned, 1]),
      }),
    ],
    { move: keys([64, [centre, centre]], [88, [centre, 126]]) },
  );
}

const succeeded: Animation = {
  width: size,
  height: size,
  frames: 90,
  parts: [outcome(success, [drawnTick(0, 0, 114, turned + 10)], burst(0, 0, turned + 8, 180))],
};

/** One stroke of a cross. Drawing it begins in frame `start`. */
const crossStroke = (outline: string, start: number) =>
  shape(outline, {
    stroke: white,
    width: 18,
    draw: keys([start, [0, 0]], [start + 10, [0, 1], 'out']),
  });

const failed: Animation = {
  width: size,
  height: size,
  frames: 90,
  parts: [
    group([outcome(red, [crossStroke('M-34-34L34 34', 20), crossStroke('M34-34L-34 34', 28)])], {
      move: keys([38, [0, 0]], [43, [-12, 0]], [48, [10, 0]], [53, [-6, 0]], [58, [0, 0]]),
    }),
  ],
};

/** A hand of a clock. It stops when the animation ends. */
const hand = (outline: string, from: number, to: number) =>
  shape(outline, {
    stroke: white,
    width: 14,
    turn: keys([turned, from], [88, to]),
  });

/** A clock, which stands for a pending payment. */
const pending: Animation = {
  width: size,
  height: size,
  frames: 90,
  parts: [outcome(amber, [hand('M0 0V-50', 0, 720), hand('M0 0H34', -60, 0)])],
};

/** A coin that spins between two rings, which rotate in opposite directions. */
const processing: Animation = {
  width: 500,
  height: 500,
  frames: 120,
  parts: [
    shape(circle(0, 0, 146), {
      fill: mist,
      move: [250, 250],
      scale: keys([0, 1], [60, 1.08], [120, 1]),
    }),
    shape(circle(0, 0, 122), {
      stroke: violet,
      width: 7,
      draw: [0, 0.28],
      move: [250, 250],
      turn: keys([0, 0], [120, 360, 'linear']),
    }),
    shape(circle(0, 0, 122), {
      stroke: green,
      width: 7,
      draw: [0, 0.12],
      move: [250, 250],
      turn: keys([0, 180], [120, 540, 'linear']),
    }),
    shape(circle(0, 0, 102), {
      stroke: lilac,
      width: 5,
      draw: [0, 0.4],
      move: [250, 250],
      turn: keys([0, 360], [120, 0, 'linear']),
    }),
    group([coin], {
      move: [250, 250],
      scale: keys(
        [0, [1.15, 1.15]],
        [30, [0.05, 1.15], 'in'],
        [60, [1.15, 1.15], 'out'],
        [90, [0.05, 1.15], 'in'],
        [120, [1.15, 1.15], 'out'],
      ),
    }),
  ],
};

export const transactions: Record<string, Animation> = {
  'txn_success.lottie': succeeded,
  'txn_processing.lottie': processing,
  'txn_pending.lottie': pending,
  'txn_failed.lottie': failed,
};
