/*
 * Renders the two overlays with fake timers and checks the animation, its size, the report of its
 * end and the footer. No animation really plays here, so the tests fire the finish event of the
 * `LottieView` by hand and then advance the clock. That order matters: the event starts the move
 * of the texts, and only the clock can complete it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { requireAsset } from '@/platform/assets/requireAsset';
import { windowWidth } from '@/platform/system/windowSize';
import { drawnViews } from '@/testing/drawnViews';
import { OverlayWidget, PassingOverlay, type OverlayProps } from './OverlayWidget';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The async variant inside `act` also runs promise callbacks and state updates that fall due while
 * the clock advances.
 */
const pass = (time: number) => act(async () => jest.advanceTimersByTimeAsync(time));
const player = () => screen.container.queryAll(({ type }) => type === 'LottieView')[0]!;
const endAnimation = () => fireEvent(player(), 'animationFinish', false);

// `toString` is inherited by every object literal, so this row fails if the lookup accepts more
// than the map's own keys. An undefined source is looked up as an empty string and also gets the
// pending animation.
test.each([
  ['SUCCESS', 'TXN_SUCCESS_LOTTIE'],
  ['CBC_AXIS_CARD_ALLOCATED', 'CBC_AXIS_CARD_ALLOCATED'],
  ['toString', 'TXN_PENDING_LOTTIE'],
  [undefined, 'TXN_PENDING_LOTTIE'],
] as const)('the status %s plays the animation %s', async (source, asset) => {
  await render(<OverlayWidget icon={{ source, height: 200 }} />);
  expect(player().props).toMatchObject({ source: requireAsset(asset), loop: false });
});

// The ratio is rounded down before use: '1.5' becomes 1, so the height is `windowWidth / 1`, while
// 0.5 becomes 0 and leaves a square of the icon's height. The width of 90 is ignored.
test.each<[OverlayProps['icon'], number, number]>([
  [{ height: 200, width: 90 }, 200, 200],
  [{ height: 200, resizeMode: 'cover' }, 200, 200],
  [{ height: 200, resizeMode: 'cover', aspectRatio: 2 }, windowWidth, windowWidth / 2],
  [{ height: 200, resizeMode: 'cover', aspectRatio: '1.5' }, windowWidth, windowWidth],
  [{ height: 200, resizeMode: 'cover', aspectRatio: 0.5 }, 200, 200],
])('an icon of %j is %d × %d', async (icon, width, height) => {
  await render(<OverlayWidget icon={icon} />);
  expect(drawnViews('LottieView')).toMatchObject([{ style: { width, height } }]);
});

test.each<[string, OverlayProps, number]>([
  ['is reported after the texts have moved up', {}, 1],
  ['isn’t reported if the texts don’t move', { skipYTranslate: true }, 0],
  [
    'is reported at once if the texts don’t move but the end is wanted',
    { skipYTranslate: true, lottieEndCallbackWithoutAnimation: true },
    1,
  ],
])('the end of the animation %s', async (_, options, calls) => {
  const onLottieEnd = jest.fn();
  await render(<OverlayWidget icon={{ height: 200 }} onLottieEnd={onLottieEnd} {...options} />);
  await endAnimation();
  // The move of the texts takes 100 ms, so without `skipYTranslate` nothing is reported yet. With
  // it, no move follows, and the count must already be final.
  expect(onLottieEnd).toHaveBeenCalledTimes(options.skipYTranslate ? calls : 0);
  await pass(200);
  expect(onLottieEnd).toHaveBeenCalledTimes(calls);
});

test.each<[string, OverlayProps, boolean]>([
  ['whose animation ends', { icon: { height: 200 } }, true],
  ['without an animation', {}, false],
  ['whose animation loops', { icon: { height: 200 }, enableLottieLoop: true }, false],
])(
  'the end of an overlay %s is reported once, after 5 seconds at the latest',
  async (_, overlay, hasEnd) => {
    const onEnd = jest.fn();
    await render(<PassingOverlay {...overlay} onEnd={onEnd} />);
    if (hasEnd) {
      await endAnimation();
    }
    // 4900 ms is long enough for the texts to move after the animation, but just short of the 5000
    // ms limit.
    await pass(4900);
    expect(onEnd).toHaveBeenCalledTimes(hasEnd ? 1 : 0);
    // The clock now stands at 9900 ms, so the timer has fired in each row. In the first row it
    // comes after the reported end, and the count stays at 1 because the overlay remembers that it
    // has ended.
    await pass(5000);
    expect(onEnd).toHaveBeenCalledTimes(1);
  },
);

test('the "Powered by UPI" footer replaces the footer of the server', async () => {
  const footerWidgetData = { imageValue: { source: 'https://a/b.png', alternateText: 'Bank' } };
  await render(<OverlayWidget footerWidgetData={footerWidgetData} />);
  expect(screen.getByLabelText('Bank')).toBeTruthy();
  // The server's footer is passed again, so only `enableFooter` can make it disappear.
  await screen.rerender(<OverlayWidget footerWidgetData={footerWidgetData} enableFooter />);
  expect(screen.getByLabelText('Powered by UPI')).toBeTruthy();
  expect(screen.queryByLabelText('Bank')).toBeNull();
});
