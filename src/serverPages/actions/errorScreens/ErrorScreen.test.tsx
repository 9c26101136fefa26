/*
 * Checks what the error screens report, when they ask for a header and how they carry on once the
 * phone is online. The views run against the app's real store and a navigation object that only
 * has `setOptions`, and the reports are read back from the events of the simulated phone. Store
 * and phone outlive a single test, so `beforeEach` resets what the tests have in common, and a
 * test that needs another starting state sets it before it renders.
 */
import { NavigationContext, type NavigationProp } from '@react-navigation/native';
import { act, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import * as navigationService from '@/navigation/navigationService';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import {
  removePageTimeoutOrErrorState,
  setPageTimeoutOrErrorState,
} from '@/platform/ui/UiContextSlice';
import { signedOutSession, updateSession } from '@/session/session';
import { ErrorPage, ErrorScreenWidget } from './ErrorScreen';
import { getErrorScreenData } from './getErrorScreenData';
import { RenderErrorScreen } from './RenderErrorScreen';

const setOptions = jest.fn();
const navigation = { setOptions } as unknown as NavigationProp<object>;

const show = (view: ReactElement) =>
  render(
    <Provider store={store}>
      <NavigationContext value={navigation as never}>{view}</NavigationContext>
    </Provider>,
  );

/**
 * One report can go to several services, so only the events of one service are counted. The
 * address has two spellings: `reportErrorScreen` sends `errorURL`, and the event for unexplained
 * errors sends `errorUrl`.
 */
const reports = () =>
  phone.events
    .filter(({ service, type }) => service === 'NewRelicAgent' && type === 'ERROR_EVENT')
    .map(({ name, attributes: { errorURL, errorUrl } }) => [name, errorURL ?? errorUrl]);

beforeEach(async () => {
  await phone.reset();
  setOptions.mockClear();
  store.dispatch(updateInternetConnection(true));
  store.dispatch(removePageTimeoutOrErrorState());
});

test.each([
  ['NO_SIM', 'DBError_pg_ld', []],
  ['LOW_CONNECTIVITY', 'Error_pg_ld', []],
  ['SOMETHING_WENT_WRONG_GO_BACK', 'Error_pg_ld', [['SOMETHING_WENT_WRONG', '/errorScreen']]],
])('the error %s is reported for its route and the failed page', async (type, name, more) => {
  const page = <ErrorPage route={{ params: { errorScreenType: type, url: '/errorScreen' } }} />;
  store.dispatch(setPageTimeoutOrErrorState({ url: '/failed' }));
  await show(page);
  // The order follows from React, which runs the effects of a child before those of its parent.
  // `ErrorScreenWidget` first reports the address of the route, then the unexplained error if it
  // is one. `ErrorPage` comes last, with the failed address from the state.
  expect(reports()).toEqual([[name, '/errorScreen'], ...more, [name, '/failed']]);
});

test('an error without an address is only reported if its cause is unknown', async () => {
  await show(<ErrorScreenWidget errorScreenType="NO_SIM" />);
  await show(<ErrorScreenWidget errorScreenType="SOMETHING_WENT_WRONG" />);
  expect(reports()).toEqual([['SOMETHING_WENT_WRONG', undefined]]);
});

test.each([
  ['LOW_CONNECTIVITY', undefined, true],
  ['LOW_CONNECTIVITY', 'BottomSheet', false],
  ['NO_SIM', undefined, false],
  [undefined, undefined, false],
])(
  'the error %s with the screen type %s has a header: %s',
  async (errorScreenType, pageScreenType, headerShown) => {
    await show(
      <ErrorScreenWidget errorScreenType={errorScreenType} pageScreenType={pageScreenType} />,
    );
    expect(setOptions).toHaveBeenLastCalledWith(expect.objectContaining({ headerShown }));
  },
);

test('an error card is reported once, under the name in its tracking data', async () => {
  const card = getErrorScreenData('invalid_qr', false);
  // Each call makes a new tracking object. If the reporting effect depended on that object, the
  // second render would report the card again.
  const draw = () => (
    <RenderErrorScreen
      errorScreenData={card}
      errorScreenPageLoadTrackingObject={{ ck: 'qr_scan_failed_bs_load', failure_reason: 'X' }}
    />
  );
  const { rerender } = await render(<Provider store={store}>{draw()}</Provider>);
  await rerender(<Provider store={store}>{draw()}</Provider>);
  expect(screen.getByText("We couldn't scan this QR")).toBeOnTheScreen();
  expect(reports()).toEqual([['qr_scan_failed_bs_load', undefined]]);
});

test('after a start without a connection, the app requests the user state whenever it is online again', async () => {
  // Each request gets a new `Response`, because a body can be read only once and this test makes
  // two requests.
  const fetched = jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => new Response('{}'));
  const goOnline = (isOnline: boolean) =>
    act(async () => void store.dispatch(updateInternetConnection(isOnline)));
  await goOnline(false);
  await show(<ErrorScreenWidget errorScreenType="NO_INTERNET_APP_ENTRY" />);
  // This error has no button, because the app continues by itself.
  expect(screen.queryByRole('button')).toBeNull();
  expect(fetched).not.toHaveBeenCalled();
  // The effect runs when `isOnline` changes, so going offline at the end of a turn is what makes
  // the next request possible. The count is a total: one call after the first turn, two after the
  // second.
  for (const times of [1, 2]) {
    await goOnline(true);
    await waitFor(() => expect(fetched).toHaveBeenCalledTimes(times));
    await goOnline(false);
  }
  expect(fetched).toHaveBeenCalledWith(expect.stringContaining('user/state'), expect.anything());
  fetched.mockRestore();
});

test.each([
  ['NO_INTERNET', false, '/upi/onboard/sim_select'],
  ['NO_INTERNET', true, '/homepage'],
  ['SWITCHED_APP', false, undefined],
])('once online, the only open page %s (bound: %s) leads to %s', async (type, isBound, url) => {
  // The mock only records the arguments, so no real navigation takes place.
  const reset = jest.spyOn(navigationService, 'resetNavigationStack').mockReturnValue();
  await store.dispatch(updateSession({ ...signedOutSession, isUPISessionActive: isBound }));
  store.dispatch(updateInternetConnection(false));
  await show(<ErrorPage route={{ params: { errorScreenType: type, url: '/errorScreen' } }} />);
  expect(reset).not.toHaveBeenCalled();
  await act(async () => void store.dispatch(updateInternetConnection(true)));
  // `SWITCHED_APP` doesn't wait for a connection, so its row expects no reset at all. For
  // `NO_INTERNET`, the session decides the address: the home page if the phone is bound, otherwise
  // the choice of the SIM card.
  expect(reset.mock.calls).toEqual(url ? [['home', { url }]] : []);
  reset.mockRestore();
});
