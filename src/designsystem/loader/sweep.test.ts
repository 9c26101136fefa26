/*
 * Follows the shared sweep through a listener, on fake timers, while callers of `keepSweeping`
 * come and go.
 */
import { keepSweeping, sweep } from './Shimmer';

// As in a browser, where a stopped loop doesn't simply start again.
jest.mock('../animation/nativeDriver', () => ({ nativeDriver: false }));

test('sweeps while there are boxes, and again for those of a later page', () => {
  jest.useFakeTimers();
  let position = 0;
  sweep.addListener(({ value }) => {
    position = value;
  });
  const [stopFirst, stopSecond] = [keepSweeping(), keepSweeping()];
  stopFirst();
  jest.advanceTimersByTime(1200);
  expect(position).toBeCloseTo(0.5, 1);
  // The last caller leaves, so the position stays where it is.
  stopSecond();
  jest.advanceTimersByTime(600);
  expect(position).toBeCloseTo(0.5, 1);
  // The sweep starts from 0 again: 600 / 2400 = 0.25.
  keepSweeping();
  jest.advanceTimersByTime(600);
  expect(position).toBeCloseTo(0.25, 1);
});
