import { followStart } from './followStart';

test.each<[string, ...Parameters<typeof followStart<string>>, then: string]>([
  ['an untouched text follows', '500', '500', '1200', false, '1200'],
  ['an untouched text goes with its start', '500', '500', '', false, ''],
  ['an empty input takes a first text', '', '', '1200', false, '1200'],
  ['a typed text stays', '700', '500', '1200', false, '700'],
  ['an emptied input stays empty', '', '500', '1200', false, ''],
  ['a locked input takes the server’s text', '700', '500', '1200', true, '1200'],
])('%s', (_, held, oldStart, newStart, isLocked, then) => {
  expect(followStart(held, oldStart, newStart, isLocked)).toBe(then);
});
