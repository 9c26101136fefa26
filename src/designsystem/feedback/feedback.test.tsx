/*
 * Runs the snackbar and the offline strip against a real Redux store with fake time. Each test
 * dispatches an action, moves the clock and then looks at the screen or the stored message. The
 * times are chosen just before and just after a change, so they depend on the durations in the
 * components and have to change with them.
 */
import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet, type ViewStyle } from 'react-native';
import { Provider } from 'react-redux';
import { DeviceInfoSlice, updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { dismissSnack, triggerSnack, UiContextSlice } from '@/platform/ui/UiContextSlice';
import { NoInternetSnackbar } from './NoInternetSnackbar';
import { SnackbarWrapper, type SnackbarData } from './Snackbar';

// The mock of the native driver would end every animation at once.
jest.mock('../animation/nativeDriver', () => ({ nativeDriver: false }));

const reducer = combineReducers({
  UiContext: UiContextSlice.reducer,
  Device: DeviceInfoSlice.reducer,
});
/**
 * `Feedback` reads this variable when it renders, so `beforeEach` has to replace the store before
 * it calls `render`.
 */
let store = configureStore({ reducer });

beforeEach(async () => {
  // The fake clock has to be in place before rendering, or timers started by the first effects
  // would run in real time.
  jest.useFakeTimers();
  store = configureStore({ reducer });
  await render(<Feedback />);
});
afterEach(() => jest.useRealTimers());

function Feedback() {
  return (
    <Provider store={store}>
      <SnackbarWrapper />
      <NoInternetSnackbar />
    </Provider>
  );
}

/**
 * The async variant lets promises settle between timers, and `act` applies the resulting state
 * changes before the test goes on.
 */
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const raise = (record: SnackbarData) => act(() => store.dispatch(triggerSnack(record)));
const goOnline = (isOnline: boolean) =>
  act(() => store.dispatch(updateInternetConnection(isOnline)));
const message = () => store.getState().UiContext.snackbar?.message;

describe('the snackbar', () => {
  test('stays for its duration and then fades out', async () => {
    await raise({ message: 'Copied', duration: 2000 });
    // At 2250 ms the time of 2000 ms is over but the fade is still running, so the text is there.
    // At 2350 ms it is gone.
    await pass(2250);
    expect(screen.getByText('Copied')).toBeTruthy();
    await pass(100);
    expect(screen.queryByText('Copied')).toBeNull();
    expect(message()).toBeUndefined();
  });

  test('can count down its seconds and disappear without a fade', async () => {
    await raise({
      message: 'Back in',
      duration: 3000,
      showRemainingTime: true,
      dismissWithoutAnimate: true,
    });
    // Reads 3 at 0 ms, 2 at 1000 ms and 1 at 2000 ms. The last pass ends at 3000 ms, where the
    // message must already be gone, as no fade follows.
    for (const seconds of [3, 2, 1]) {
      expect(screen.getByText(`Back in ${seconds}`)).toBeTruthy();
      await pass(1000);
    }
    expect(message()).toBeUndefined();
  });

  test('stays until it is dismissed if it has no duration', async () => {
    await raise({ message: 'Try again', showDismiss: true });
    await pass(60_000);
    await fireEvent.press(screen.getByRole('button', { name: 'DISMISS' }));
    await pass(350);
    expect(message()).toBeUndefined();
  });

  test.each([
    ['keeps its time when a message with the same duration replaces the first', 2000, undefined],
    ['starts its time again when a message with another duration comes', 3000, 'Second'],
  ])('%s', async (_, duration, left) => {
    // The second message comes at 1500 ms and the check at 2500 ms. With an equal duration the
    // first deadline of 2000 ms still holds, so nothing is left. With 3000 ms the time restarts
    // and would end at 4500 ms, so `Second` remains.
    await raise({ message: 'First', duration: 2000 });
    await pass(1500);
    await raise({ message: 'Second', duration });
    await pass(1000);
    expect(message()).toBe(left);
  });

  test('does not remove the next message if other code has removed the first one', async () => {
    await raise({ message: 'First', duration: 2000 });
    // At 2100 ms the first message is fading. The end of that fade must not clear the store,
    // because by then it holds `Second`, which has no duration.
    await pass(2100);
    await act(() => store.dispatch(dismissSnack()));
    await raise({ message: 'Second' });
    await pass(10_000);
    expect(message()).toBe('Second');
  });
});

test('the offline strip opens when the connection is lost, and closes two seconds after it is back', async () => {
  const strip = async (text: string) => {
    // The props of an animated view only have its current values after another render.
    await screen.rerender(<Feedback />);
    // The height belongs to the parent of the text. `hidden` also finds text that is hidden from
    // screen readers, which a closed strip may be.
    const { parent } = screen.getByText(text, { hidden: true });
    return StyleSheet.flatten(parent?.props.style as ViewStyle)?.height;
  };
  const lost = 'Internet connection lost!';
  const back = 'We are back with a seamless experience';

  expect(await strip(back)).toBe(0);
  await goOnline(false);
  await pass(350);
  expect(await strip(lost)).toBe(26);
  await goOnline(true);
  // Still 50 ms short of the two seconds, so the strip is fully open.
  await pass(1950);
  expect(await strip(back)).toBe(26);
  // Losing the connection again before the strip closes starts it over: the height is 0 at once
  // and 26 after another 350 ms.
  await goOnline(false);
  expect(await strip(lost)).toBe(0);
  await pass(350);
  expect(await strip(lost)).toBe(26);
  await goOnline(true);
  // Covers the two seconds of waiting and 350 ms for closing.
  await pass(2350);
  expect(await strip(back)).toBe(0);
});
