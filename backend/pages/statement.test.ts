/*
 * Checks that the calendar's last day follows India's clock: 19:00 UTC is already 00:30 there.
 */
import { statement } from './statement';

test('the calendar of a statement ends with today’s date in India', () => {
  jest.useFakeTimers({ now: new Date('2026-12-28T19:00Z') });
  expect(JSON.stringify(statement.answer({} as never))).toContain('"maxValue":"2026-12-29"');
  jest.useRealTimers();
});
