/*
 * Runs the permission list against the simulated phone and the real store, and counts system
 * requests, visits to the settings and runs of the action. A test first sets what the phone has
 * granted or will answer, then opens the view, taps and waits for the asynchronous steps to
 * settle. The phone, the stored permissions entry and the mocks are reset before each test, while
 * the store is shared by all of them.
 */
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import type { PermissionResult } from '@/native/contracts/permissions';
import { phone } from '@/native/simulated/phone';
import { push } from '@/navigation/navigationService';
import type { Action } from '@/network/wire/action';
import type { PermissionsListData } from '@/network/wire/showcase';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { userSignedOut } from '@/session/session';
import { PermissionsListWidget } from './PermissionsListWidget';

const mockHandler = jest.fn(async () => undefined);
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({
    handler: mockHandler,
    actionState: { isLoading: false },
    // The handler never seems busy, so the guard in `tap` lets every tap through and only
    // `startAlone` can hold one back.
    isCalling: () => false,
  }),
}));
const mockProcessUserSms = jest.fn();
// The rest of the module stays real, because `ask` compares the result of `mayReadSms` from before
// the request to decide whether to process the SMS.
jest.mock('@/network/processUserSms', () => ({
  ...jest.requireActual<object>('@/network/processUserSms'),
  processUserSms: () => mockProcessUserSms(),
}));
jest.mock('@/navigation/navigationService', () => ({ push: jest.fn() }));

const SMS = 'android.permission.SEND_SMS';
/**
 * No card names this permission. `namesToRequest` adds it to the request on Android.
 */
const READ_SMS = 'android.permission.READ_SMS';
const { Permissions } = phone.modules;

const action: Action = { type: 'NAVIGATION', url: '/upi/onboard/sim_select' };
const widgetData: PermissionsListData = {
  renderableComponents: ['SEND_SMS', 'READ_PHONE_STATE'].map((permissionType) => ({
    value: {
      type: 'PrimitiveCard',
      permissionType,
      mandatory: true,
      title: { value: { text: permissionType } },
    },
  })),
  submitButton: { value: { title: 'Allow' }, action },
};

/**
 * Waits 20 real milliseconds, so that chains of promises can finish inside `act`. It would hang
 * while the timers are faked.
 */
const settle = () => act(async () => new Promise((resolve) => setTimeout(resolve, 20)));
const tap = async () => {
  await userEvent.press(screen.getByText('Allow'));
  await settle();
};
const view = (data = widgetData) => (
  <Provider store={store}>
    <PermissionsListWidget widgetData={data} />
  </Provider>
);
/**
 * The widget draws nothing until its first check has finished, so the button can't be found before
 * `settle`.
 */
const open = async () => {
  const opened = await render(view());
  await settle();
  return opened;
};
const requests = () => phone.calls('Permissions', 'requestMultiple').length;
const wentOn = () => mockHandler.mock.calls.length;
const openedSettings = () => jest.mocked(push).mock.calls.length;

beforeEach(async () => {
  await phone.reset();
  await keyValueStore.remove('permissions');
  // This forgets calls but keeps implementations, so the handler still returns a promise.
  jest.clearAllMocks();
});

test('after two refusals, the button opens the settings until the permission is granted', async () => {
  Permissions.change({ answers: { [SMS]: 'denied' } });
  await open();
  const seen = [];
  for (let taps = 0; taps < 3; taps += 1) {
    await tap();
    seen.push([openedSettings(), wentOn()]);
  }
  // The numbers are running totals. The first refusal keeps the user on the page, the second opens
  // the settings, and the third tap opens them again. The action hasn't run by then.
  expect(seen).toEqual([
    [0, 0],
    [1, 0],
    [2, 0],
  ]);
  expect(push).toHaveBeenCalledWith('errorScreen', {
    url: '/errorPage/goToSettings',
    screenType: 'BottomSheet',
  });
  expect(phone.calls('MoEngageSdk', 'tellPushPermission')[0]?.args).toEqual([true]);
  expect(mockProcessUserSms).not.toHaveBeenCalled();

  // Stands for a grant in the phone's settings. The other results are copied, since `change` is
  // given a whole new `results` object. The drawn list still has the permission as missing, so the
  // next tap goes through `ask` again.
  Permissions.change({ results: { ...Permissions.state.results, [SMS]: 'granted' } });
  await tap();
  expect(mockHandler.mock.calls).toEqual([[action, { mode: 'clear' }]]);
});

test('the user’s SMS are processed when the app has just been allowed to read them', async () => {
  const { unmount } = await open();
  await tap();
  expect([wentOn(), mockProcessUserSms.mock.calls.length]).toEqual([1, 1]);
  await unmount();

  // Only sending is withdrawn. Reading SMS stays granted from the first round, so `couldReadSms`
  // is true this time: the action runs again, but the SMS aren't processed a second time.
  Permissions.change({ results: { ...Permissions.state.results, [SMS]: 'denied' } });
  await open();
  await tap();
  expect([wentOn(), mockProcessUserSms.mock.calls.length]).toEqual([2, 1]);
});

test('a list whose permissions are all granted runs its action at once', async () => {
  Permissions.change({ results: { ...Permissions.state.results, [SMS]: 'granted' } });
  await open();
  // `judgeList` returns 'GO_ON' when the list opens, so the action runs without a tap.
  expect(mockHandler.mock.calls).toEqual([[action, { mode: 'clear' }]]);
  expect(requests()).toBe(0);
});

describe('while the system asks', () => {
  const granted = { [SMS]: 'granted', [READ_SMS]: 'granted' } as const;
  // The test resolves this promise itself, which keeps the system's dialog open for as long as it
  // needs.
  let dialog: PromiseWithResolvers<Record<string, PermissionResult>>;
  const answer = async () => {
    // The phone's state changes before the promise resolves, so that anything checked after the
    // answer agrees with it.
    Permissions.change({ results: { ...Permissions.state.results, ...granted } });
    dialog.resolve(granted);
    await settle();
  };
  beforeEach(() => {
    dialog = Promise.withResolvers();
    phone.answer('Permissions', 'requestMultiple', dialog.promise);
  });

  test('another tap does not ask again', async () => {
    await open();
    await tap();
    await tap();
    await answer();
    expect([requests(), wentOn()]).toEqual([1, 1]);
  });

  test('a page that is fetched again shows its new data, and the action still runs', async () => {
    const { rerender } = await open();
    await tap();
    const submitButton = { value: { title: 'Go on' }, action };
    // A new data object starts another check. Checks and requests count their runs separately, so
    // the open request stays valid. The check itself doesn't run the action, because a list was
    // already there.
    await rerender(view({ ...widgetData, submitButton }));
    await settle();
    await answer();
    expect(screen.getByText('Go on')).toBeTruthy();
    expect(wentOn()).toBe(1);
  });

  test('the action does not run if the view has been removed or the user has signed out', async () => {
    const { unmount } = await open();
    await tap();
    await unmount();
    await answer();
    expect(wentOn()).toBe(0);

    // The first half ended with the permission granted. Unless it is withdrawn, the new view would
    // run its action at once. The old promise is already resolved too, so a new one is needed.
    Permissions.change({ results: { ...Permissions.state.results, [SMS]: 'denied' } });
    dialog = Promise.withResolvers();
    phone.answer('Permissions', 'requestMultiple', dialog.promise);
    await open();
    await tap();
    // The view is still mounted here, so the answer still counts for `isWanted` and only `mayOpen`
    // can stop the action.
    await act(async () => store.dispatch(userSignedOut()));
    await answer();
    expect(wentOn()).toBe(0);
  });

  test('the button can be pressed again if the answer never comes', async () => {
    await open();
    // These three stay real so that awaited work can go on while the clock stands still.
    jest.useFakeTimers({ doNotFake: ['setImmediate', 'queueMicrotask', 'nextTick'] });
    const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
    await user.press(screen.getByText('Allow'));
    await act(async () => jest.advanceTimersByTimeAsync(6000));
    await user.press(screen.getByText('Allow'));
    await act(async () => jest.advanceTimersByTimeAsync(100));
    jest.useRealTimers();
    // After 6 seconds the button has been released, so the second tap asks again. That request is
    // answered without `dialog`, which is still unresolved here, and runs the action.
    expect([requests(), wentOn()]).toEqual([2, 1]);
    // The first request is answered after all, but the second one has replaced it.
    await answer();
    expect(wentOn()).toBe(1);
  });
});
