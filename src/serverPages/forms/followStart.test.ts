/*
 * Checks when a held text gives way to a new start value: if it still equals the old one, or if
 * the input is locked. The columns follow the parameters of `followStart`, with the expected text
 * last.
 */
import { followStart } from './followStart';

test.each<[string, ...Parameters<typeof followStart<string>>, then: string]>([
  ['an unchanged text is replaced by the new start value', '500', '500', '1200', false, '1200'],
  ['an unchanged text goes when there is no new start value', '500', '500', '', false, ''],
  ['an empty input takes the first start value', '', '', '1200', false, '1200'],
  ['a typed text stays', '700', '500', '1200', false, '700'],
  ['an input that the user has emptied stays empty', '', '500', '1200', false, ''],
  ['a disabled input takes the new start value', '700', '500', '1200', true, '1200'],
])('%s', (_, held, oldStart, newStart, isLocked, then) => {
  expect(followStart(held, oldStart, newStart, isLocked)).toBe(then);
});
