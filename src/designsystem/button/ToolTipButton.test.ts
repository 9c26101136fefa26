/*
 * Checks where `placeTooltip` puts a box around an anchor, including the limits at the window's
 * edges.
 */
import { placeTooltip, type TooltipPlacement } from './ToolTipButton';

const window = { width: 360, height: 780 };
const box = { width: 100, height: 32 };
const anchor = { x: 168, y: 400, width: 24, height: 24 };

// By default, top is 400 + 24 + 48 = 472 and left is 168 + (24 - 100) / 2 = 130. Above the anchor,
// top is 400 - 8 - 32 = 360. In the lower right corner the limits apply: 780 - 32 - 8 = 740 and
// 360 - 100 - 8 = 252.
test.each<[string, Partial<typeof anchor>, TooltipPlacement, { top: number; left: number }]>([
  ['is centred below its anchor by default', {}, {}, { top: 472, left: 130 }],
  ['can be shifted up', {}, { verticalShift: -40 }, { top: 432, left: 130 }],
  ['can be above its anchor', {}, { verticalPosition: 'top' }, { top: 360, left: 130 }],
  ['can extend to the left', {}, { horizontalPosition: 'left' }, { top: 472, left: 92 }],
  ['can extend to the right', {}, { horizontalPosition: 'right' }, { top: 472, left: 168 }],
  [
    'stays inside the upper left corner of the window',
    { x: 0, y: 0 },
    { verticalPosition: 'top' },
    { top: 8, left: 8 },
  ],
  [
    'stays inside the lower right corner of the window',
    { x: 336, y: 756 },
    {},
    { top: 740, left: 252 },
  ],
])('a tooltip %s', (_, place, placement, expected) => {
  expect(placeTooltip({ ...anchor, ...place }, box, window, placement)).toEqual(expected);
});
