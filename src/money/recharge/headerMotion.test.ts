/*
 * Checks where the header stands and how visible it is, first for fixed scroll offsets and folding
 * values, then over time as the list jumps to its top. Fake timers drive the animations in the
 * second part.
 */
import { createHeaderMotion, type HeaderMotion } from './headerMotion';

// With the native driver, the values would change where this test can't read them.
jest.mock('@/designsystem/animation/nativeDriver', () => ({ nativeDriver: false }));

/** The value with which a view is rendered at this moment. */
const now = (moving: unknown) => (moving as { __getValue: () => number }).__getValue();
/**
 * Rounded to three decimals, so that thirds and sixths can be compared exactly.
 */
const look = ({ shift, headerOpacity, barOpacity }: HeaderMotion) =>
  [shift, headerOpacity, barOpacity].map((value) => Number(now(value).toFixed(3)));

// With a header of 100 points, scrolling by 100 of 200 points shifts it by -50 and leaves an
// opacity of 1 - 100 / 150 = 0.333. Folding by 0.5 then goes half of the remaining way, to -75 and
// 0.167.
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
])(
  'with the plans scrolled by %d and the header folded by %d, its shift and opacities are %j',
  (offset, folded, expected) => {
    const motion = createHeaderMotion(100);
    motion.scrollY.setValue(offset);
    motion.folding.setValue(folded);
    expect(look(motion)).toEqual(expected);
  },
);

describe('when the list jumps to its top', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  test('the header returns smoothly from where it is', () => {
    const motion = createHeaderMotion(100);
    motion.scrollY.setValue(120);
    motion.returnToTop(120);
    // The offset is already 0 here, so the shift comes from the folding alone: 120 / 200 = 0.6 of
    // the header's 100 points.
    expect(look(motion)[0]).toBe(-60);
    jest.advanceTimersByTime(300);
    expect(look(motion)).toEqual([0, 1, 0]);
  });

  test('the header stays folded away until the search ends', () => {
    const motion = createHeaderMotion(100);
    motion.fold(true);
    jest.advanceTimersByTime(300);
    motion.scrollY.setValue(120);
    motion.returnToTop(120);
    jest.advanceTimersByTime(300);
    expect(look(motion)).toEqual([-100, 0, 1]);
    motion.fold(false);
    jest.advanceTimersByTime(300);
    expect(look(motion)).toEqual([0, 1, 0]);
  });
});
