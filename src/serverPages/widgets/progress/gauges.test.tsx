/*
 * Checks the two gauges in two ways. Tables cover the pure functions that turn values into frames
 * and goals, and rendered tests cover the timing. The rendered tests run on fake timers, report
 * the player's events by hand and compare the list of movements in the played mock, each given as
 * a start and an end frame.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ShimmerContext } from '@/designsystem/loader/Shimmer';
import type { AnimatedProgressBarData } from '@/network/wire/carousel';
import { played } from '@/testing/lottiePlayer';
import { AnimatedProgressBarWidget, fillFrame } from './AnimatedProgressBarWidget';
import { CreditScore } from './CreditScore';
import { goalOf, nextFrame, type Gauge, type Goal } from './useCreditGauge';

beforeEach(() => {
  jest.useFakeTimers();
  // The mock is shared by the tests, so without this the movements of one test would show up in
  // the next.
  played.mockClear();
});
afterEach(() => jest.useRealTimers());

/**
 * Looked up again for each event, so that it is the element of the latest render.
 */
const player = () => screen.container.queryAll(({ type }) => type === 'LottieView')[0]!;
const report = (event: string) => fireEvent(player(), event, false);
/**
 * The async act lets React finish the updates that a timer causes before the test goes on.
 */
const wait = (time: number) => act(async () => jest.advanceTimersByTime(time));

// The value 750 between 300 and 900 is a share of 0.75, and so frame 45 of 60. Values outside the
// range stop at its ends, and equal bounds give 0 / 0, which counts as empty.
test.each<[AnimatedProgressBarData, number]>([
  [{ currentValue: 50 }, 30],
  [{ currentValue: 150 }, 60],
  [{ currentValue: -10 }, 0],
  [{ minValue: 300, maxValue: 900, currentValue: 750 }, 45],
  [{ minValue: 5, maxValue: 5, currentValue: 5 }, 0],
  [{}, 0],
])('a gauge with %j is filled up to frame %i', (data, frame) => {
  expect(fillFrame(data)).toBe(frame);
});

test('a gauge fills again for each new value, but only once for values in quick succession', async () => {
  const gauge = (currentValue: number) => (
    <AnimatedProgressBarWidget widgetData={{ asset: 'PROGRESS_BLUE', currentValue }} />
  );
  await render(gauge(10));
  await report('animationLoaded');
  await wait(100);
  await screen.rerender(gauge(20));
  await wait(100);
  await screen.rerender(gauge(50));
  // Each new value cancels the timer of the one before. The delay of 200 ms thus starts again with
  // the value 50, and nothing may have played 1 ms before its end.
  await wait(199);
  expect(played).not.toHaveBeenCalled();
  await wait(1);
  await screen.rerender(gauge(100));
  await wait(200);
  expect(played.mock.calls).toEqual([
    [0, 30],
    [0, 60],
  ]);
});

// The columns are the gauge's frame with its last goal, the new goal, and the frame to move to.
// Undefined means that no movement is needed.
test.each<[string, Gauge, Goal, number | undefined]>([
  ['rises to the score', { frame: 0 }, 450, 450],
  ['falls to the score from the top', { frame: 600, goal: 'AWAITED' }, 450, 450],
  ['stays at the score', { frame: 450, goal: 450 }, 450, undefined],
  ['stays at the bottom for the lowest score', { frame: 0 }, 0, undefined],
  ['moves on to another score', { frame: 450, goal: 450 }, 320, 320],
  ['goes up while the score is awaited', { frame: 0, goal: 'AWAITED' }, 'AWAITED', 600],
  ['goes down again while the score is awaited', { frame: 600, goal: 'AWAITED' }, 'AWAITED', 0],
  ['goes up once if there is no score', { frame: 0 }, 'NO_SCORE', 600],
  [
    'stays at the top if there is no score',
    { frame: 600, goal: 'NO_SCORE' },
    'NO_SCORE',
    undefined,
  ],
])('the credit gauge %s', (_, gauge, goal, frame) => {
  expect(nextFrame(gauge, goal)).toBe(frame);
});

// The goal is the score minus the lowest value, kept between 0 and 600: 950 - 300 = 650 becomes
// 600. Numbers sent as text work too, but without both values there is no goal to compute.
test.each<[unknown, unknown, Goal]>([
  [750, 300, 450],
  [250, 300, 0],
  [950, 300, 600],
  ['750', '300', 450],
  [750, undefined, 'NO_SCORE'],
  [null, 300, 'NO_SCORE'],
])('a score of %p, where the lowest is %p, leads to the goal %p', (score, least, goal) => {
  expect(goalOf(score, least)).toBe(goal);
});

/**
 * Leaving out the score turns the shimmer on, which stands for a page that is still loading.
 */
const scorePage = (score?: number) => (
  <ShimmerContext value={{ showShimmer: score === undefined }}>
    <CreditScore
      widgetData={{
        creditScore: { value: { score, scoreCategory: 'VERY GOOD' }, metadata: { minValue: 300 } },
      }}
    />
  </ShimmerContext>
);

test('the credit gauge moves back and forth until the score is there, and then to each new score', async () => {
  await render(scorePage());
  await wait(0);
  await wait(3333);
  await report('animationFinish');
  await screen.rerender(scorePage(750));
  // A score that comes while the gauge is moving has to wait for the end of the movement.
  await wait(0);
  expect(played.mock.calls).toEqual([
    [0, 600],
    [600, 0],
  ]);
  // The first report ends the way down to 0 and lets the gauge rise to 450. The second ends that
  // rise, so the next score can start from 450 at once.
  await report('animationFinish');
  await report('animationFinish');
  await screen.rerender(scorePage(620));
  await wait(0);
  expect(played.mock.calls.slice(2)).toEqual([
    [0, 450],
    [450, 320],
  ]);
  expect(screen.getByText('620')).toBeOnTheScreen();
  expect(screen.getByText('Very good')).toBeOnTheScreen();
  // The page has a score but no update text, so the fallback text stays.
  expect(screen.getByText('Fetching your score...')).toBeOnTheScreen();
});

test('a new score is shown after 5 s if the end of the last movement is never reported', async () => {
  await render(scorePage(750));
  await wait(1000);
  await screen.rerender(scorePage(620));
  // The 5 s count from the arrival of the new score, not from the start of the first movement 1 s
  // earlier.
  await wait(4999);
  expect(played.mock.calls).toEqual([[0, 450]]);
  await wait(1);
  expect(played.mock.calls.slice(1)).toEqual([[450, 320]]);
});

test('the credit gauge does not flicker on a phone that ends each animation at once', async () => {
  await render(scorePage());
  await wait(0);
  // No time has passed since the start, so this end must not send the gauge down again. The frame
  // still counts as reached, and the score is approached from 600.
  await report('animationFinish');
  expect(played.mock.calls).toEqual([[0, 600]]);
  await screen.rerender(scorePage(750));
  await wait(0);
  expect(played.mock.calls.slice(1)).toEqual([[600, 450]]);
});
