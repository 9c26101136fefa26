/*
 * Checks where `placeMenu` opens a menu, with and without a known window.
 */
import { placeMenu } from './ExpandableButton';

const window = { width: 360, height: 780 };
const menu = { width: 150, height: 108 };

// First row: 360 - 320 + 2 = 42. The next two reach the limits 360 - 150 - 8 = 202 and 780 - 108 -
// 8 = 664.
test.each<[number, number, typeof window | undefined, { top: number; right: number }]>([
  [320, 100, window, { top: 100, right: 42 }],
  [16, 100, window, { top: 100, right: 202 }],
  [320, 740, window, { top: 664, right: 42 }],
  [320, 740, undefined, { top: 740, right: 0 }],
])('the menu of a button at %i, %i in the window %j opens at %j', (left, top, shown, place) => {
  expect(placeMenu({ left, top }, menu, shown)).toEqual(place);
});
