import { NavigationContext } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { LOTTIE_ASSETS } from '@/platform/assets/lottieAssets';
import { LoadingComponent } from './LoadingComponent';
import { LottieView } from './LottieView';

test.each<[string, unknown, number]>([
  ['animationFinish', false, 1],
  // Taken off the screen, say.
  ['animationFinish', true, 0],
  ['animationFailure', 'unreadable', 1],
])('%s (%j) ends an animation %i times for who waits for it', async (event, detail, ends) => {
  const onAnimationFinish = jest.fn();
  await render(
    <LottieView source={LOTTIE_ASSETS.TXN_SUCCESS_LOTTIE} onAnimationFinish={onAnimationFinish} />,
  );
  await fireEvent(screen.root!, event, detail);
  expect(onAnimationFinish).toHaveBeenCalledTimes(ends);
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
  expect(setOptions.mock.calls).toEqual([
    [
      {
        headerStyle: { backgroundColor: '#F9FAFB', elevation: 0 },
        cardStyle: { backgroundColor: 'transparent' },
      },
    ],
  ]);
});
