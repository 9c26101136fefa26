import { circle } from '../geometry.ts';
import { line, mark, solid } from '../icons/glyphs.ts';
import { palette } from '../palette.ts';
import { group, keys, shape, type Animation, type Node } from './builder.ts';
import { burst } from './transactions.ts';

const { deep, violet, mist, white, green, pink } = palette;

const gaugeFrames = 600;
const gaugeColors = [palette.red, palette.amber, '#FEC84B', green, palette.success];

function onCircle(x: number, y: number, r: number, degrees: number): string {
  const angle = (degrees * Math.PI) / 180;
  return `${(x + r * Math.cos(angle)).toFixed(2)} ${(y + r * Math.sin(angle)).toFixed(2)}`;
}

/**
 * A gauge along three quarters of a circle. In frame f its knob has covered f / 600 of the way, so
 * the app shows a score by going to the frame for it. The middle is left free for the number.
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

/**
 * A half circle over a product's icon. The half circle is full in frame 60, and then the icon
 * jumps. Below them there is room for texts.
 */
function arcProgress(color: string, tint: string, sign: Node): Animation {
  const arc = `M${onCircle(130, 112, 88, 180)}A88 88 0 0 1 ${onCircle(130, 112, 88, 360)}`;
  return {
    width: 260,
    height: 178,
    frames: 110,
    parts: [
      ...burst(130, 50, 62, 40),
      shape(arc, { stroke: tint, width: 12 }),
      shape(arc, { stroke: color, width: 12, draw: keys([0, [0, 0]], [60, [0, 1], 'linear']) }),
      group([group([sign], { move: [-12, -12] })], {
        move: [130, 52],
        scale: keys([0, 1.2], [60, 1.2], [72, 1.6, 'out'], [90, 1.4, 'spring']),
      }),
    ],
  };
}

export const progress: Record<string, Animation> = {
  'credit-score.lottie': gauge,
  'CreditScoreFinal.lottie': arcProgress(
    palette.success,
    palette.successTint,
    shape(line.speedometer, { stroke: palette.success, width: 2 }),
  ),
  'zeniUPIFinal.lottie': arcProgress(violet, mist, shape(mark, { stroke: violet, width: 3.6 })),
  'RupayCardFinal.lottie': arcProgress(
    palette.leaf,
    '#F1FFE5',
    shape(solid.card, { fill: palette.leaf }),
  ),
  'zeniFDFinal.lottie': arcProgress(
    pink,
    palette.pinkTint,
    shape(line.safe, { stroke: pink, width: 2 }),
  ),
};
