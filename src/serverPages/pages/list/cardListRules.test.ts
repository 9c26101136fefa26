/*
 * Checks the rules for lists of cards with tables of cases: the style of a card in a grid, its
 * reaction to taps and the size of a batch. Expected widths are computed from the window's real
 * width, so the cases don't depend on one screen size.
 */
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { windowWidth } from '@/platform/system/windowSize';
import { batchSize, cardTap, gridItemStyle } from './cardListRules';

const mini = { viewType: 'GRID_MINI_CARD' };
const vertical = { cardType: 'VERTICAL_GRID_CARD' };
const edge = tesselDimension.normalizeHorizontal(24);

// With three columns, two column gaps of 12 take 24 from the width between the edges, and `gap` is
// ignored for vertical cards. The huge column count is capped at 12, and 100 / 12 is rounded down
// to 8%.
test.each([
  [mini, 0, { numGridColumns: 2, gap: 8 }, { width: (windowWidth - 8) / 2, marginRight: 8 }],
  [mini, 1, { numGridColumns: 2, gap: 8 }, { width: (windowWidth - 8) / 2, marginRight: 0 }],
  [{ ...mini, ...vertical }, 0, {}, { width: windowWidth, marginRight: 0 }],
  [
    vertical,
    0,
    { numGridColumns: 3, gap: 8, columnGap: 12, layoutParams: { padding: '0px 24px' } },
    { width: (windowWidth - 2 * edge - 24) / 3 },
  ],
  [{}, 0, { numGridColumns: 3 }, { width: '33%' }],
  [{}, 0, { numGridColumns: 0 }, { width: '100%' }],
  [{}, 0, { numGridColumns: 1e300 }, { width: '8%' }],
])('the card %p at position %p in the grid %p has the style %p', (card, position, grid, style) => {
  expect(gridItemStyle(card, position, grid)).toEqual(style);
});

test.each([
  [{}, 'NAVIGATION', false, 'dimming'],
  [{ style: { elevation: 2 } }, 'NAVIGATION', false, 'still'],
  [{}, 'NONE', false, 'none'],
  [{}, undefined, false, 'none'],
  [{}, 'NONE', true, 'dimming'],
  [{ cardType: 'UPI_LITE_PROFILE' }, 'NAVIGATION', true, 'none'],
])('a tap on the card %p with action %p and onCardPress %p: %s', (card, type, hasOwnPress, tap) => {
  expect(cardTap(card, type ? { type } : undefined, hasOwnPress)).toBe(tap);
});

// The batch stays at 21 up to and including 150 cards. Above that it is a thirtieth of the list,
// so 300 cards give 10.
test.each([
  [10, 21],
  [150, 21],
  [300, 10],
])('a list of %i cards draws %i at a time', (count, size) => {
  expect(batchSize(count)).toBe(size);
});
