/*
 * Checks when views give way to placeholders and when the animation that the placeholders share
 * runs. The rendering tests put views into a `ShimmerContext` and look at what is drawn, while the
 * last test calls `keepSweeping` itself and follows `sweep` through a listener. Fake timers drive
 * the animation, so its position depends only on the time that a test advances.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { drawnViews } from '@/testing/drawnViews';
import { TesselImageComponent } from '../image/ImageComponent';
import { keepSweeping, Shimmer, ShimmerContext, sweep } from './Shimmer';

// Without the native driver, as in a browser, a loop that was stopped doesn't simply start again.
jest.mock('../animation/nativeDriver', () => ({ nativeDriver: false }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  // The page's `showShimmer`, the view's `visible`, and whether the content is shown.
  [false, undefined, true],
  [true, undefined, false],
  [true, true, true],
  [false, false, false],
])(
  'with showShimmer %p for the page and visible %p for the view, its content is shown: %p',
  async (showShimmer, visible, isShown) => {
    await render(
      <ShimmerContext value={{ showShimmer }}>
        <Shimmer visible={visible} width={120} height={30} shimmerStyle={{ borderRadius: 9 }}>
          <Text>content</Text>
        </Shimmer>
      </ShimmerContext>,
    );
    expect(screen.queryByText('content') !== null).toBe(isShown);
    // The radius of 9 comes from `shimmerStyle` and has to win over the placeholder's own 4. Shown
    // content gets no view around it, because no `style` is passed.
    const box = { width: 120, height: 30, borderRadius: 9 };
    expect(drawnViews('View')[0]?.style).toEqual(
      isShown ? undefined : expect.objectContaining(box),
    );
  },
);

test('a placeholder replaces a picture only if the caller asks for it', async () => {
  const value = { source: 'https://pictures.example/a.png', width: 24, height: 20 };
  await render(
    <ShimmerContext value={{ showShimmer: true }}>
      <TesselImageComponent value={value} />
      <TesselImageComponent value={value} visible={false} />
    </ShimmerContext>,
  );
  expect(drawnViews('Image')).toHaveLength(1);
  expect(drawnViews('View')[0]).toMatchObject({ style: { width: 24, height: 20 } });
});

test('the shimmer moves while there are placeholders, and starts again for those of a later page', () => {
  let position = 0;
  sweep.addListener(({ value }) => {
    position = value;
  });
  const [stopFirst, stopSecond] = [keepSweeping(), keepSweeping()];
  stopFirst();
  // One of two callers is left, so the sweep goes on: 1200 of 2400 ms is 0.5.
  jest.advanceTimersByTime(1200);
  expect(position).toBeCloseTo(0.5, 1);
  stopSecond();
  jest.advanceTimersByTime(600);
  expect(position).toBeCloseTo(0.5, 1);
  // Counting up from zero callers resets the loop, so 600 of 2400 ms give 0.25 rather than 0.75.
  keepSweeping();
  jest.advanceTimersByTime(600);
  expect(position).toBeCloseTo(0.25, 1);
});
