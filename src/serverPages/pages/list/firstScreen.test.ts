/*
 * Checks the estimate of how many slots fill the first screen, which is 12 cards high.
 */
import { countFirstSlots } from './firstScreen';

test('the number of slots on the first screen depends on their height, not on their number of cards', () => {
  const slot = (type: string, count = 1, look?: object) => ({
    widget: { type, data: { renderableComponents: Array(count).fill({}), ...look } },
  });
  const list = (count: number, look?: object) => slot('CARD_SUMMARY_LIST', count, look);
  const text = { widget: {} };
  const carousel = slot('RICH_CAROUSEL', 20);
  const scanner = slot('QRCODE_SCANNER_WIDGET_V2');
  // The heights add up to 1 + 6 + 5 = 12, so the third slot fills the screen.
  expect(countFirstSlots([text, list(6), list(5), list(8), text])).toBe(3);
  // On an animated page the scanner counts as 6, which gives 1 + 6 + 5.
  expect(countFirstSlots([text, scanner, list(5), text], true)).toBe(3);
  expect(countFirstSlots([carousel, carousel, carousel, carousel, carousel])).toBe(4);
  const strip = list(20, { orientation: 'LANDSCAPE' });
  const grid = list(20, { orientation: 'GRID', numGridColumns: 4 });
  // The strip is one row and each grid has 20 / 4 = 5, so the first text brings 11 to 12.
  expect(countFirstSlots([strip, grid, grid, text, text])).toBe(4);
  expect(countFirstSlots(Array(60).fill(text))).toBe(12);
  // No slot reaches the full height here, so the result is the fallback of 12.
  expect(countFirstSlots([])).toBe(12);
});
