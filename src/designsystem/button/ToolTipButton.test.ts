import { placeTooltip, type TooltipPlacement } from './ToolTipButton';

const window = { width: 360, height: 780 };
const box = { width: 100, height: 32 };
const anchor = { x: 168, y: 400, width: 24, height: 24 };

test.each<[string, Partial<typeof anchor>, TooltipPlacement, { top: number; left: number }]>([
  ['below, centred', {}, {}, { top: 472, left: 130 }],
  ['moved', {}, { verticalShift: -40 }, { top: 432, left: 130 }],
  ['above', {}, { verticalPosition: 'top' }, { top: 360, left: 130 }],
  ['to the left', {}, { horizontalPosition: 'left' }, { top: 472, left: 92 }],
  ['to the right', {}, { horizontalPosition: 'right' }, { top: 472, left: 168 }],
  ['by the upper left corner', { x: 0, y: 0 }, { verticalPosition: 'top' }, { top: 8, left: 8 }],
  ['by the lower right corner', { x: 336, y: 756 }, {}, { top: 740, left: 252 }],
])('%s', (_, place, placement, expected) => {
  expect(placeTooltip({ ...anchor, ...place }, box, window, placement)).toEqual(expected);
});
