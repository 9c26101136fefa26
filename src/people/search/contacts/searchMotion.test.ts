/*
 * Sets the scroll offset and the focus by hand and reads the resulting positions.
 */
import { createSearchMotion } from './searchMotion';

type Motion = ReturnType<typeof createSearchMotion>;

/** The current value of an animated number. */
const valueOf = (moving: unknown) => (moving as { __getValue: () => number }).__getValue();
const places = ({ headerVisibility, headerShift, searchShift }: Motion) =>
  [headerVisibility, headerShift, searchShift].map(valueOf);

// The search rises by at most 300 + 24 = 324. A scroll of 100 is half of the 200 needed, which
// gives -162. Half focus then covers half of the remaining way, to -243.
test.each([
  [0, 0, [1, 0, 0]],
  [-50, 0, [1, 0, 0]],
  [100, 0, [1, -100, -162]],
  [500, 0, [1, -300, -324]],
  [100, 0.5, [0.5, -100, -243]],
  [100, 1, [0, -100, -324]],
])(
  'with the list scrolled by %d and the focus at %d, the header and the search are at %j',
  (offset, focus, expected) => {
    const motion = createSearchMotion(300, 24);
    motion.scrollY.setValue(offset);
    motion.isFocused.setValue(focus);
    expect(places(motion)).toEqual(expected);
  },
);
