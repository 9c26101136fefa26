/*
 * Checks the permission functions and the hook built on them against a simulated phone. The first
 * group looks at the returned values and at the stored count of refusals; the second drives the
 * hook through requests, trips to the system settings and unmounting. Queued answers decide what a
 * request or check returns, and fake timers control the delays, so a test has to queue its answers
 * before the step that uses them.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { AppStateName } from '@/native/contracts/appState';
import type { PermissionResult } from '@/native/contracts/permissions';
import { phone } from '@/native/simulated/phone';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { loadAs } from '@/testing/phoneVariants';
import { PermissionsUtil } from './PermissionsUtil';
import { usePermissionHandler } from './usePermissionHandler';

const CAMERA = 'android.permission.CAMERA';
const PHONE_STATE = 'android.permission.READ_PHONE_STATE';

const {
  checkMultiplePermissionStatus,
  checkPermissionDenied,
  checkPermissionStatus,
  requestMultiplePermissions,
} = PermissionsUtil();

// The count of refusals is kept in storage, so it is removed here to let each test start without
// one.
beforeEach(async () => {
  await phone.reset();
  await keyValueStore.remove(AsyncStorageKey.PERMISSIONS);
});

const answerRequest = (result: PermissionResult, name = CAMERA) =>
  phone.answer('Permissions', 'requestMultiple', { [name]: result });

/**
 * Reads the first stored entry, which is enough because these tests request a single permission.
 * Gives undefined if nothing is stored.
 */
async function refusalsLeft(): Promise<number | undefined> {
  const stored = JSON.parse((await keyValueStore.get(AsyncStorageKey.PERMISSIONS)) ?? '[]') as {
    permissionDenialCount: number;
  }[];
  return stored[0]?.permissionDenialCount;
}

describe('PermissionsUtil', () => {
  test('each refusal lowers the number of refusals left, down to 0', async () => {
    // Holds the dialog open, so that the test can look at the storage between the request and the
    // user's answer.
    const dialog = Promise.withResolvers<Record<string, PermissionResult>>();
    phone.answer('Permissions', 'requestMultiple', dialog.promise);
    const request = requestMultiplePermissions([CAMERA]);
    // The request is stored before the user answers. Otherwise a killed app would forget it.
    await new Promise(setImmediate);
    expect(await refusalsLeft()).toBe(2);
    dialog.resolve({ [CAMERA]: 'denied' });
    await request;

    const counts = [await refusalsLeft()];
    // The count starts at 2 and the first refusal has made it 1. "blocked" lowers it to 0, a
    // further "denied" can't go below that, and "granted" leaves it alone.
    for (const result of ['blocked', 'denied', 'granted'] as const) {
      answerRequest(result);
      expect(await requestMultiplePermissions([CAMERA])).toEqual({ [CAMERA]: result });
      counts.push(await refusalsLeft());
    }
    expect(counts).toEqual([1, 0, 0, 0]);
  });

  test('a permission counts neither as granted nor as denied when the check fails', async () => {
    const log = jest.spyOn(console, 'warn').mockImplementation();
    phone.remove('Permissions');
    expect(await requestMultiplePermissions([CAMERA])).toBeUndefined();
    expect(await checkMultiplePermissionStatus([CAMERA], 'granted')).toEqual([]);
    expect(await checkPermissionDenied('CAMERA')).toBe(false);
    // One warning for each of the three calls: they catch the missing module themselves instead of
    // throwing.
    expect(log).toHaveBeenCalledTimes(3);
    log.mockRestore();
  });

  test('a permission is not granted when the phone never answers the check', async () => {
    const log = jest.spyOn(console, 'warn').mockImplementation();
    jest.useFakeTimers();
    // Two answers that never settle, one for each of the two checks below.
    phone.answer('Permissions', 'check', new Promise(() => undefined));
    phone.answer('Permissions', 'check', new Promise(() => undefined));
    // Both checks must be started without awaiting them, since their time limit can't pass until
    // the fake clock is moved. The 5000 ms below are enough for it to run out.
    const answers = Promise.all([
      checkPermissionStatus('CAMERA'),
      checkMultiplePermissionStatus([CAMERA], 'granted'),
    ]);
    await jest.advanceTimersByTimeAsync(5000);
    expect(await answers).toEqual(['unavailable', []]);
    jest.useRealTimers();
    log.mockRestore();
  });

  test('a check of several permissions returns those with the wanted result', async () => {
    phone.modules.Permissions.change({ results: { [PHONE_STATE]: 'granted' } });
    expect(await checkMultiplePermissionStatus([CAMERA, PHONE_STATE], 'granted')).toEqual([
      PHONE_STATE,
    ]);
  });
});

describe('a screen that needs a permission', () => {
  const callbacks = {
    granted: jest.fn(),
    denied: jest.fn(),
    limited: jest.fn(),
    blocked: jest.fn(),
  };
  const beforeRequest = jest.fn();
  const afterCheck = jest.fn();
  beforeEach(() => {
    // `settled` waits for a `setImmediate`, which would never fire if it were faked as well.
    jest.useFakeTimers({ doNotFake: ['setImmediate'] });
    // Also removes implementations, such as the one that a test below gives to
    // `callbacks.blocked`.
    jest.resetAllMocks();
  });
  afterEach(() => {
    jest.useRealTimers();
  });

  const open = (isLimitedGranted?: boolean) =>
    renderHook(() =>
      usePermissionHandler('CAMERA', callbacks, beforeRequest, afterCheck, isLimitedGranted),
    );
  // Runs a step and then waits for one turn of the event loop, so that promise callbacks and the
  // state updates they cause are done before the test checks the result.
  const settled = (step: () => void) =>
    act(async () => {
      step();
      await new Promise(setImmediate);
    });
  const goTo = (place: AppStateName) =>
    settled(() => phone.modules.AppStateMonitor.change({ place }));
  const requests = () => phone.calls('Permissions', 'requestMultiple').length;

  test('checks the permission once, without asking the user', async () => {
    phone.modules.Permissions.change({ results: { [CAMERA]: 'granted' } });
    const { result, rerender } = await open();
    // Rendering again must not repeat the check, hence the single call of `afterCheck` below.
    await rerender(undefined);
    expect(result.current.hasPermission).toBe(true);
    expect(afterCheck).toHaveBeenCalledTimes(1);
    expect(requests()).toBe(0);
  });

  test.each([
    ['granted', false, true],
    ['limited', false, false],
    ['limited', true, true],
    ['denied', false, false],
    ['blocked', false, false],
  ] as const)(
    'with the answer "%s", limited access accepted: %s, has access: %s',
    async (answer, isLimitedGranted, has) => {
      const { result } = await open(isLimitedGranted);
      answerRequest(answer);
      await settled(result.current.requestPermission);
      expect(result.current.hasPermission).toBe(has);
      expect(beforeRequest).toHaveBeenCalledTimes(1);
      // Collects the calls of all four callbacks: exactly one may have been made, and the next
      // line tells which. Limited access thus goes to `limited` even where it counts as having
      // access.
      expect(Object.values(callbacks).flatMap(({ mock }) => mock.calls)).toHaveLength(1);
      expect(callbacks[answer]).toHaveBeenCalledTimes(1);
    },
  );

  test('asks once more, 200 ms after the user is back from the system settings', async () => {
    const { result } = await open();
    await settled(result.current.handleSettingsListener);
    await goTo('background');
    await goTo('active');
    // Stops 1 ms short of the delay to show that nothing is asked early; the next millisecond
    // completes the 200.
    await settled(() => jest.advanceTimersByTime(199));
    expect(requests()).toBe(0);
    await settled(() => jest.advanceTimersByTime(1));
    expect(callbacks.granted).toHaveBeenCalledTimes(1);

    // A second return finds no listener, because one call of `handleSettingsListener` is good for
    // one return. The count therefore stays at 1.
    await goTo('background');
    await goTo('active');
    await settled(() => jest.advanceTimersByTime(1000));
    expect(requests()).toBe(1);
  });

  test('can send the user to the settings again as soon as the permission is refused again', async () => {
    const { result } = await open();
    // Listens again from inside the callback, while the refusal is still being handled. If the
    // hook cleared its old listener only after the callback, it would lose this new one and the
    // loop below would stop short of 3 requests.
    callbacks.blocked.mockImplementation(() => result.current.handleSettingsListener());
    answerRequest('blocked');
    answerRequest('blocked');
    await settled(result.current.requestPermission);
    // The first request came from the button, so the two returns from the settings bring the total
    // to 2 and then 3.
    for (const requestsSoFar of [2, 3]) {
      await goTo('background');
      await goTo('active');
      await settled(() => jest.advanceTimersByTime(200));
      expect(requests()).toBe(requestsSoFar);
    }
  });

  // Closes the view with two things pending: an unanswered dialog, and the 200 ms wait after the
  // return from the settings. The late grant must not reach the callback, and the wait must not
  // lead to a second request.
  test('neither asks the user nor gets an answer after it was closed', async () => {
    const { result, unmount } = await open();
    const dialog = Promise.withResolvers<Record<string, PermissionResult>>();
    phone.answer('Permissions', 'requestMultiple', dialog.promise);
    await settled(result.current.requestPermission);
    await settled(result.current.handleSettingsListener);
    await goTo('background');
    await goTo('active');
    await unmount();
    await settled(() => {
      dialog.resolve({ [CAMERA]: 'granted' });
      jest.advanceTimersByTime(1000);
    });
    expect(requests()).toBe(1);
    expect(callbacks.granted).not.toHaveBeenCalled();
  });

  test('never asks an iPhone for a permission that only Android has', async () => {
    // Loads the hook, the functions and the simulated phone together, so that the calls examined
    // below are the ones made by these iOS copies.
    const ios = loadAs('ios', () => ({
      ...(require('./usePermissionHandler') as typeof import('./usePermissionHandler')),
      ...(require('./PermissionsUtil') as typeof import('./PermissionsUtil')),
      ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
    }));
    const { result } = await renderHook(() =>
      ios.usePermissionHandler('SEND_SMS', callbacks, beforeRequest, afterCheck),
    );
    await settled(result.current.requestPermission);
    expect(beforeRequest).toHaveBeenCalledTimes(1);
    expect(afterCheck).not.toHaveBeenCalled();
    expect(await ios.PermissionsUtil().checkPermissionStatus('SEND_SMS')).toBe('unavailable');
    // SEND_SMS has no iOS name, so the code stops before the phone is asked, for the check as well
    // as for the request. `beforeRequest` still runs.
    expect(ios.phone.calls('Permissions')).toEqual([]);
  });
});
