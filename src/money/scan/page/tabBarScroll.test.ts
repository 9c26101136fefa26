import { automaticScroll, initialScroll, scrolledTo, snapsToEnd } from './tabBarScroll';

const top = scrolledTo(5, initialScroll, false);

test.each([
  ['a little down, up again and to the top', [80, 60, 5], [true, true, false]],
  ['far down, a point up, down again', [300, 299, 300, 420], [true, false, true, true]],
  ['far down and stops', [300, 300], [true, true]],
  ['down in small steps', [80, 104, 106, 105], [true, true, true, false]],
  ['beyond the top and down', [-20, 1], [false, true]],
])('the tabs hide and return while the page scrolls %s', (_, offsets, hidden) => {
  let scroll = top;
  const areHidden = offsets.map((offset) => {
    scroll = scrolledTo(offset, scroll, false);
    return scroll.areTabsHidden;
  });
  expect(areHidden).toEqual(hidden);
});

test('the tabs stay while the camera is open, and when the page starts to scroll by itself', () => {
  expect(scrolledTo(80, top, true).areTabsHidden).toBe(false);
  const down = scrolledTo(80, top, false);
  expect(automaticScroll(down).areTabsHidden).toBe(false);
  expect(scrolledTo(120, automaticScroll(down), false).areTabsHidden).toBe(false);
});

test.each([
  [5, false],
  [6, true],
  [305, true],
  [306, false],
])(
  'a page that stops at %p scrolls on to the end of its scanner at 311: %p',
  (offset, isSnapping) => {
    expect(snapsToEnd(offset, 311)).toBe(isSnapping);
  },
);
