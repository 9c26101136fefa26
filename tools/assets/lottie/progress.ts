import { circle } from '../geometry.ts';
import { line, mark, solid } from '../icons/glyphs.ts';
import { palette } from '../palette.ts';
import { group, keys, shape, type Animation, type Node } from './builder.ts';
import { burst } from './transactions.ts';

const { deep, violet, lilac, mist, white, green, pink } = palette;

const gaugeFrames = 600;
const gaugeColors = [palette.red, palette.amber, '#FEC84B', green, palette.success];

function onCircle(x: number, y: number, r: number, degrees: number): string {
  const angle = (degrees * Math.PI) / 180;
  return `${(x + r * Math.cos(angle)).toFixed(2)} ${(y + r * Math.sin(angle)).toFixed(2)}`;
}

/**
 * A gauge over three quarters of a circle whose knob stands at part f / 600 of the way in frame f:
 * the player shows a score by going to its frame. The middle stays free for the figures.
 */
const gauge: Animation = {
  width: 310,
  height: 310,
  frames: gaugeFrames + 1,
  parts: [
    ...gaugeColors.map((stroke, part) => {
      const [from, to] = [150 + part * 48 + 4, 150 + (part + 1) * 48 - 4];
      const arc = `M${onCircle(155, 165, 126, from)}A126 126 0 0 1 ${onCircle(155, 165, 126, to)}`;
      return shape(arc, { stroke, width: 15 });
    }),
    group([shape(circle(126, 0, 15), { fill: deep }), shape(circle(126, 0, 7), { fill: white })], {
      move: [155, 165],
      turn: keys([0, 154], [gaugeFrames, 386, 'linear']),
    }),
  ],
};

/** A ring that fills up round a product's sign, which jumps for joy when it is full. */
function ringProgress(color: string, tint: string, sign: Node): Animation {
  return {
    width: 200,
    height: 200,
    frames: 110,
    parts: [
      ...burst(100, 100, 62, 96),
      shape(circle(100, 100, 58), { fill: tint }),
      shape(circle(100, 100, 64), { stroke: lilac, width: 9, opacity: 0.6 }),
      shape(circle(100, 100, 64), {
        stroke: color,
        width: 9,
        draw: keys([0, [0, 0]], [62, [0, 1]]),
      }),
      group([group([sign], { move: [-12, -12] })], {
        move: [100, 100],
        scale: keys([0, 2.4], [60, 2.4], [72, 3.1, 'out'], [90, 2.7, 'spring']),
      }),
    ],
  };
}

export const progress: Record<string, Animation> = {
  'credit-score.lottie': gauge,
  'CreditScoreFinal.lottie': ringProgress(
    palette.success,
    palette.successTint,
    shape(line.speedometer, { stroke: palette.success, width: 2 }),
  ),
  'zeniUPIFinal.lottie': ringProgress(violet, mist, shape(mark, { stroke: violet, width: 3.6 })),
  'RupayCardFinal.lottie': ringProgress(
    palette.leaf,
    '#F1FFE5',
    shape(solid.card, { fill: palette.leaf }),
  ),
  'zeniFDFinal.lottie': ringProgress(
    pink,
    palette.pinkTint,
    shape(line.safe, { stroke: pink, width: 2 }),
  ),
};
