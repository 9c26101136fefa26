/*
 * Builds animations as plain data: a canvas size, a number of frames and a list of parts made with
 * `shape` and `group`. Anything that moves is keyed to frame numbers between 0 and `frames`, so a
 * change of length means changing the keys as well. In every animation here the picture at the
 * last frame matches the one at frame 0, which lets it loop without a jump. The table at the end
 * goes to `write.ts` as files, which also takes `spinner` and `magnifyingGlass` directly for its
 * JSON documents.
 */
import { box, circle, sparkle } from '../geometry.ts';
import { line, mark } from '../icons/glyphs.ts';
import { palette } from '../palette.ts';
import { group, keys, shape, type Animation, type Node } from './builder.ts';

const { deep, violet, iris, lilac, white, green } = palette;

/**
 * An arc that grows and shrinks while it rotates. Each round ends as it begins, so it can be
 * repeated.
 */
function runningArc(centre: number, r: number, width: number, color: string, frames: number): Node {
  // The turn of 396 degrees is tied to the last `draw` key. There the arc covers the final tenth
  // of the circle, so it begins at 0.9 * 360 = 324 degrees, and 324 + 396 = 720 puts it exactly
  // where it began in frame 0. If the last key of `draw` changes, the turn has to change with it,
  // or the arc jumps at each repeat.
  return shape(circle(centre, centre, r), {
    stroke: color,
    width,
    draw: keys([0, [0, 0.1]], [frames / 2, [0.1, 0.75]], [frames, [0.9, 1]]),
    pivot: [centre, centre],
    turn: keys([0, 0], [frames, 396, 'linear']),
  });
}

/**
 * A full ring as the track, with the running arc on the same circle. The arc gets the same 80
 * frames as the animation, because a different number would cut its round short or leave it
 * standing still.
 */
export function spinner(
  size: number,
  color: string,
  track: string,
  trackOpacity: number,
): Animation {
  // All measures follow from `size`. For 200 they are a centre of 100, a radius of 76 and a stroke
  // of 18, so the outer edge lies at 76 + 9 = 85 and stays within the 100 available.
  const [centre, r, width] = [size / 2, size * 0.38, size * 0.09];
  return {
    width: size,
    height: size,
    frames: 80,
    parts: [
      shape(circle(centre, centre, r), { stroke: track, width, opacity: trackOpacity }),
      runningArc(centre, r, width, color, 80),
    ],
  };
}

/** Dots that light up and rise one after another. */
function dots(width: number, height: number, rise: number): Animation {
  const frames = 72;
  // One dot for each colour, from left to right. The position below subtracts 1 from the index,
  // which centres the row for three dots only.
  const colors = [violet, iris, green];
  return {
    width,
    height,
    frames,
    parts: colors.map((fill, dot) => {
      // With a width of 200 the dots lie at 66, 100 and 134.
      const x = width / 2 + (dot - 1) * 34;
      // The dots start in frames 6, 16 and 26 and each takes 30 frames. The last one is back at
      // rest in frame 56, which leaves a pause of 16 frames before the next round.
      const start = 6 + dot * 10;
      // The pivot is the dot's own centre, so that it grows in place instead of drifting away from
      // the canvas origin. A `rise` of 0 keeps the dot on its line, and only its size and opacity
      // change.
      return shape(circle(x, height / 2, 10), {
        fill,
        pivot: [x, height / 2],
        move: keys([start, [0, 0]], [start + 14, [0, -rise], 'out'], [start + 30, [0, 0], 'in']),
        scale: keys([start, 0.8], [start + 14, 1.1], [start + 30, 0.8]),
        opacity: keys([start, 0.55], [start + 14, 1], [start + 30, 0.55]),
      });
    }),
  };
}

/**
 * The track and the arc share centre, radius and stroke width, so one covers the other exactly.
 * The mark is first moved by -12, which brings its point (12, 12) to the origin. The group then
 * scales it around that point and places it at (100, 100), so it pulses without wandering.
 */
const brandLoader: Animation = {
  width: 200,
  height: 200,
  frames: 90,
  parts: [
    shape(circle(100, 100, 76), { stroke: lilac, width: 8, opacity: 0.6 }),
    runningArc(100, 76, 8, violet, 90),
    group([shape(mark, { stroke: violet, width: 3.8, move: [-12, -12] })], {
      move: [100, 100],
      scale: keys([0, 3.6], [45, 4.1], [90, 3.6]),
    }),
  ],
};

/** A gift that hops while sparkles rise from it. */
const rewards: Animation = {
  width: 240,
  height: 240,
  frames: 96,
  parts: [
    shape(circle(120, 128, 88), { fill: palette.mist }),
    ...[
      { x: 78, start: 0, fill: green },
      { x: 122, start: 18, fill: iris },
      { x: 164, start: 9, fill: violet },
    ].map(({ x, start, fill }) =>
      shape(sparkle(0, 0, 13), {
        fill,
        move: keys([start + 14, [x, 112]], [start + 66, [x + (x - 120) * 0.3, 28], 'out']),
        scale: keys([start + 14, 0.2], [start + 36, 1], [start + 66, 0.3]),
        opacity: keys([start + 14, 0], [start + 24, 1], [start + 46, 1], [start + 66, 0]),
      }),
    ),
    group(
      [
        shape(box(74, 128, 92, 64, 10), { fill: violet }),
        shape('M120 128v64', { stroke: green, width: 14 }),
        group(
          [
            shape(box(66, 104, 108, 28, 8), { fill: deep }),
            shape('M120 104v28', { stroke: green, width: 14 }),
            shape(
              'M120 104c-4-14-12-28-26-28a14 14 0 0 0 0 28zM120 104c4-14 12-28 26-28a14 14 0 0 1 0 28z',
              {
                stroke: green,
                width: 8,
              },
            ),
          ],
          {
            pivot: [120, 132],
            move: keys([8, [0, 0]], [22, [0, -12], 'out'], [40, [0, 0], 'in']),
            turn: keys([8, 0], [18, -6], [28, 5], [40, 0]),
          },
        ),
      ],
      {
        pivot: [120, 192],
        scale: keys(
          [0, [1, 1]],
          [8, [1.06, 0.93]],
          [20, [0.97, 1.04]],
          [40, [1, 1]],
          [46, [1.03, 0.97]],
          [54, [1, 1]],
        ),
      },
    ),
  ],
};

/** A magnifying glass that circles over a sheet of paper. */
export const magnifyingGlass: Animation = {
  width: 167,
  height: 200,
  frames: 108,
  fps: 24,
  parts: [
    shape(box(22, 16, 104, 148, 14), { fill: white }),
    shape(box(22, 16, 104, 148, 14), { stroke: lilac, width: 4 }),
    ...[42, 62, 82, 102, 122].map((y, row) =>
      shape(`M42 ${y}h${row % 2 ? 44 : 64}`, {
        stroke: lilac,
        width: 8,
        opacity: keys([row * 8, 1], [row * 8 + 14, 0.4], [row * 8 + 36, 1]),
      }),
    ),
    group(
      [
        shape('M22 22l24 24', { stroke: deep, width: 12 }),
        shape(circle(0, 0, 30), { fill: white, opacity: 0.85 }),
        shape(circle(0, 0, 30), { fill: violet, opacity: 0.12 }),
        shape(circle(0, 0, 30), { stroke: violet, width: 7 }),
        shape('M-16-4a17 17 0 0 1 13-13', { stroke: white, width: 5 }),
      ],
      {
        move: keys(
          [0, [62, 56]],
          [27, [104, 78]],
          [54, [96, 126]],
          [81, [54, 112]],
          [108, [62, 56]],
        ),
        turn: keys([0, 0], [54, 8], [108, 0]),
      },
    ),
  ],
};

/** The icon that refreshes a balance. It rotates while the balance is being fetched. */
const refresh: Animation = {
  width: 24,
  height: 24,
  frames: 72,
  parts: [
    shape(line.refresh, {
      stroke: violet,
      width: 1.75,
      pivot: [12, 12],
      turn: keys([0, 0], [72, 360, 'linear']),
    }),
  ],
};

/**
 * The keys are the names of the written files, including the extension.
 */
export const loaders: Record<string, Animation> = {
  'loader.lottie': brandLoader,
  'pagination-loader.lottie': dots(200, 200, 20),
  'ActionLoader.lottie': spinner(200, violet, lilac, 1),
  'circle_loader.lottie': spinner(200, deep, palette.greyTint, 1),
  'HorizontalDotLoader.lottie': dots(160, 60, 0),
  'RewardsLoading.lottie': rewards,
  'Refresh.lottie': refresh,
};
