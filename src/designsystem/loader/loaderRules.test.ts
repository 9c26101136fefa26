/*
 * Checks which loader wins when a caller and the app's state both have a say, and how much room a
 * loader leaves at the foot of the screen.
 */
import { loaderKind, roomForTabs } from './loaderRules';

test.each([
  ['the caller’s own', 'pagination-loader', { source: 'loader' }, 'pagination-loader'],
  ['the raised one', undefined, { source: 'SIMBinding', isEntryLoader: true }, 'SIMBinding'],
  ['the page loader while an entry waits', undefined, { isEntryLoader: true }, 'loader'],
  ['none for a record that names none', undefined, { displayBottomTab: true }, undefined],
  ['none while none is raised', undefined, undefined, undefined],
] as const)('the kind is %s', (_, type, raised, kind) => {
  expect(loaderKind(type, raised)).toBe(kind);
});

test('the loader leaves the bottom tabs free, and while offline the strip below them', () => {
  // Only the offline case adds the strip's height: 66 + 26 = 92.
  expect([roomForTabs(66, true), roomForTabs(66, false)]).toEqual([66, 92]);
});
