/*
 * Tests the animation view and the loader from outside: they are rendered, events are fired at the
 * root of what they draw, and calls to mocks are counted. `played` holds the frames of each start
 * that reached the player, and a fake navigation context catches the options that the loader sets.
 */
import { NavigationContext } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { LOTTIE_ASSETS } from '@/platform/assets/lottieAssets';
import { played } from '@/testing/lottiePlayer';
import { LoadingComponent } from './LoadingComponent';
import type { LottieHandle } from './lottieHandle';
import { LottieView } from './LottieView';

// The columns are the title, the event, its argument, the expected number of `onAnimationFinish`
// calls and extra props. For `animationFinish` the argument tells whether the animation was
// cancelled, so `false` is a real end.
test.each<[string, string, unknown, number, { loop?: boolean }]>([
  ['an animation reports that it has finished', 'animationFinish', false, 1, {}],
  ['an animation that is cancelled does not finish', 'animationFinish', true, 0, {}],
  ['an animation that cannot be played finishes at once', 'animationFailure', 'unreadable', 1, {}],
  [
    'a looping animation never finishes, even if the phone has animations turned off',
    'animationFinish',
    false,
    0,
    { loop: true },
  ],
])('%s', async (_, event, detail, ends, props) => {
  const onAnimationFinish = jest.fn();
  await render(
    <LottieView
      {...props}
      source={LOTTIE_ASSETS.TXN_SUCCESS_LOTTIE}
      onAnimationFinish={onAnimationFinish}
    />,
  );
  await fireEvent(screen.root!, event, detail);
  expect(onAnimationFinish).toHaveBeenCalledTimes(ends);
});

test('the frames that were last asked for are played at once, and again after loading', async () => {
  const ref = createRef<LottieHandle>();
  await render(<LottieView ref={ref} source={LOTTIE_ASSETS.CREDIT_SCORE} />);
  ref.current?.play(0, 600);
  ref.current?.play(0, 449.6);
  await fireEvent(screen.root!, 'animationLoaded');
  ref.current?.play(450, 320);
  ref.current?.play();
  // Five starts come from four calls, since loading repeats the latest request: 449.6 arrives as
  // 450, both at once and after loading. The replaced request for 0 to 600 isn't repeated, and a
  // call without frames passes no arguments.
  expect(played.mock.calls).toEqual([[0, 600], [0, 450], [0, 450], [450, 320], []]);
});

test('the loader recolours the header of its screen, unless told not to', async () => {
  const setOptions = jest.fn();
  const inScreen = (noNavBarChange: boolean) => (
    <NavigationContext value={{ setOptions } as never}>
      <LoadingComponent noNavBarChange={noNavBarChange} />
    </NavigationContext>
  );
  await render(inScreen(true));
  expect(setOptions).not.toHaveBeenCalled();
  await screen.rerender(inScreen(false));
  expect(setOptions).toHaveBeenCalledTimes(1);
  const [{ headerBackground, cardStyle }] = setOptions.mock.lastCall;
  expect(cardStyle).toEqual({ backgroundColor: 'transparent' });
  // `headerBackground` is a function that returns an element, so it is rendered in place of the
  // loader to read its colour.
  await screen.rerender(headerBackground());
  expect(screen.root).toHaveStyle({ backgroundColor: '#F9FAFB' });
});
