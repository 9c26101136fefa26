import { createHeaderMotion, type HeaderMotion } from './headerMotion';

// Else the phone moves the values, and the app's own code doesn't see it.
jest.mock('@/designsystem/animation/nativeDriver', () => ({ nativeDriver: false }));

/** What a view is drawn with. */
const now = (moving: unknown) => (moving as { __getValue: () => number }).__getValue();
const look = ({ shift, headerOpacity, barOpacity }: HeaderMotion) =>
  [shift, headerOpacity, barOpacity].map((value) => Number(now(value).toFixed(3)));

test.each([
  [0, 0, [0, 1, 0]],
  [-50, 0, [0, 1, 0]],
  [100, 0, [-50, 0.333, 0]],
  [125, 0, [-62.5, 0.167, 0.5]],
  [150, 0, [-75, 0, 1]],
  [900, 0, [-100, 0, 1]],
  [100, 0.5, [-75, 0.167, 0.5]],
  [0, 1, [-100, 0, 1]],
  [900, 1, [-100, 0, 1]],
])('plans scrolled by %d, folded by %d', (offset, folded, expected) => {
  const motion = createHeaderMotion(100);
  motion.scrollY.setValue(offset);
  motion.folding.setValue(folded);
  expect(look(motion)).toEqual(expected);
});

describe('when the list begins anew', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  test('the header comes back from where it stands', () => {
    const motion = createHeaderMotion(100);
    motion.scrollY.setValue(120);
    motion.beginAnew(120);
    expect(look(motion)[0]).toBe(-60);
    jest.advanceTimersByTime(300);
    expect(look(motion)).toEqual([0, 1, 0]);
  });

  test('it stays away while a search has the page', () => {
    const motion = createHeaderMotion(100);
    motion.fold(true);
    jest.advanceTimersByTime(300);
    motion.scrollY.setValue(120);
    motion.beginAnew(120);
    jest.advanceTimersByTime(300);
    expect(look(motion)).toEqual([-100, 0, 1]);
    motion.fold(false);
    jest.advanceTimersByTime(300);
    expect(look(motion)).toEqual([0, 1, 0]);
  });
});
