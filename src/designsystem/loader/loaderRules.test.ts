import { heightAboveTabs, loaderKind } from './loaderRules';

test.each([
  ['the caller’s own', 'pagination-loader', { source: 'loader' }, 'pagination-loader'],
  ['the raised one', undefined, { source: 'SIMBinding', isEntryLoader: true }, 'SIMBinding'],
  ['the page loader while an entry waits', undefined, { isEntryLoader: true }, 'loader'],
  ['none for a record that names none', undefined, { displayBottomTab: true }, undefined],
  ['none while none is raised', undefined, undefined, undefined],
] as const)('the kind is %s', (_, type, raised, kind) => {
  expect(loaderKind(type, raised)).toBe(kind);
});

test.each([
  ['Android', { bottomInset: 0, statusBarHeight: 24, isOnline: true }, 738],
  ['Android offline', { bottomInset: 0, statusBarHeight: 24, isOnline: false }, 712],
  ['iOS', { bottomInset: 34, statusBarHeight: undefined, isOnline: true }, 680],
])('on %s the loader leaves the bottom tabs free', (_, room, height) => {
  expect(heightAboveTabs({ windowHeight: 780, ...room })).toBe(height);
});
