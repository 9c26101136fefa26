import { NavigationContext } from '@react-navigation/native';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import '@/money/credentials/register';
import type { ConsentData } from '@/network/wire/actionCall';
import type { ActionResponse } from '@/network/wire/answer';
import type { DataSyncRequest } from '@/network/wire/dataSync';
import { dismissSnack, setActionTimeoutOrErrorState } from '@/platform/ui/UiContextSlice';
import { upcalls } from '@/platform/upcalls/upcalls';
import { useActionLoader } from '@/serverPages/cards/ActionLoader';
import { createPageWork, PageWorkScope } from '@/serverPages/pages/fetch/pageWork';
import { userSignedOut } from '@/session/session';
import { serveScripts } from '@/testing/testServers';
import { useActionHandler } from './useActionHandler';
import { useTapAction } from './useTapAction';

jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

const server = serveScripts();

const clearPayerAccounts = jest.fn();
const deregisterRoutineCleanup = jest.fn();
const storeActionDataSyncResponses = jest.fn();
upcalls.register('clearPayerAccounts', clearPayerAccounts);
upcalls.register('deregisterRoutineCleanup', deregisterRoutineCleanup);
upcalls.register('storeActionDataSyncResponses', storeActionDataSyncResponses);

beforeEach(async () => {
  await phone.reset();
  jest.clearAllMocks();
});

const answer = (RESPONSE: ActionResponse) => server.script([{ body: { RESPONSE } }]);
const sentBodies = () => server.requests.map(({ body }) => JSON.parse(body) as unknown);
const syncRequest: DataSyncRequest = { type: 'KVUPI__USER_INTENT', mandatory: true };
const lite = { type: 'KVUPI__UPI_LITE_DETAIL', lrn: '1' } as const;

test('a server action is sent with its parameters and the options of its caller', async () => {
  answer({ actionSuccess: true });
  const { result } = await renderHook(useActionHandler);
  const action = { type: 'KVUPI__BANK_SELECT', params: { bank: 'A', sim: 1 } };
  await act(() => result.current.handler(action, { noTimeout: true, sim: 2 }, [syncRequest]));
  expect(result.current.actionState).toMatchObject({ isLoading: true, status: 'pending' });
  await waitFor(() => expect(result.current.actionState.isSuccess).toBe(true));
  expect(sentBodies()).toEqual([
    {
      actionRequestContext: { type: 'KVUPI__BANK_SELECT', bank: 'A', sim: 2, noTimeout: true },
      dataSyncRequests: [syncRequest],
    },
  ]);
  // The accounts are cleared before the call and again after it.
  const bothHalves = [['DYNAMIC'], ['STATIC']];
  expect(clearPayerAccounts.mock.calls).toEqual([...bothHalves, ...bothHalves]);

  await act(async () => result.current.actionState.reset());
  expect(result.current.actionState.data).toBeUndefined();
});

test('the stores get the data in an answer together with the requests of the same call', async () => {
  answer({ actionSuccess: true, dataSyncResponses: [lite] });
  const { result, unmount } = await renderHook(useActionHandler);
  await act(() => result.current.handler({ type: 'FIRST' }, undefined, [syncRequest]));
  await waitFor(() => expect(result.current.dataSyncResponses?.get(lite.type)).toEqual(lite));

  await act(() => result.current.handler({ type: 'SECOND' }));
  expect(result.current.dataSyncResponses?.size).toBe(1);
  // An answer often opens another page, so the view may have been removed.
  await unmount();
  await waitFor(() => expect(storeActionDataSyncResponses).toHaveBeenCalledTimes(2));
  expect(storeActionDataSyncResponses.mock.calls).toEqual([
    [[lite], [syncRequest]],
    [[lite], []],
  ]);
  expect(store.getState().aapi.mutations).toEqual({});
});

test('a UPI ID is deregistered only after the clean-up on the phone has succeeded', async () => {
  answer({});
  const { result } = await renderHook(useActionHandler);
  const action = { type: 'KVUPI__DEREGISTER_UPI_ID' };
  deregisterRoutineCleanup.mockRejectedValueOnce(new Error('locked'));
  await expect(result.current.handler(action)).rejects.toThrow('locked');
  expect(result.current.actionState.isUninitialized).toBe(true);
  const report = phone.events.find(({ name }) => name === 'ACTION_FAILED');
  expect(report).toMatchObject({ service: 'NewRelicAgent', attributes: { action: action.type } });
  const message = 'Something went wrong, please try again';
  await waitFor(() => expect(store.getState().UiContext.snackbar).toMatchObject({ message }));
  await act(() => result.current.handler(action));
  await waitFor(() => expect(server.requests).toHaveLength(1));
});

test('after a logout, the next user isn’t told that an action of the previous user has failed', async () => {
  store.dispatch(dismissSnack());
  const { result } = await renderHook(useActionHandler);
  deregisterRoutineCleanup.mockImplementationOnce(async () => {
    store.dispatch(userSignedOut());
    throw new Error('locked');
  });
  const run = result.current.handler({ type: 'KVUPI__DEREGISTER_UPI_ID' });
  await expect(run).rejects.toThrow('locked');
  await waitFor(() => expect(phone.events.map(({ name }) => name)).toContain('ACTION_FAILED'));
  expect(store.getState().UiContext.snackbar).toBeUndefined();
});

test.each([[[null, {}, lite]], [{}], ['none']])(
  'an action succeeds even if its answer has %j as the data for the stores',
  async (dataSyncResponses) => {
    answer({ actionSuccess: true, dataSyncResponses } as ActionResponse);
    const { result } = await renderHook(useActionHandler);
    await act(() => result.current.handler({ type: 'ANY' }));
    await waitFor(() => expect(result.current.actionState.isSuccess).toBe(true));
    const kept = Array.isArray(dataSyncResponses) ? [lite] : [];
    expect([...(result.current.dataSyncResponses?.values() ?? [])]).toEqual(kept);
    expect(storeActionDataSyncResponses.mock.calls).toEqual(kept.length > 0 ? [[kept, []]] : []);
  },
);

test('a failed call can be sent again, and the report about that has no PIN', async () => {
  answer({});
  const { result } = await renderHook(useActionHandler);
  const payload = { actionRequestContext: { type: 'PAY', credBlock: 'secret' } };
  store.dispatch(
    setActionTimeoutOrErrorState({ action: { payload, ignoreMiddlewareRouting: true } }),
  );
  await act(() => result.current.handler({ type: 'CLIENT_RETRIGGER_ACTION' }));
  await waitFor(() => expect(result.current.actionState.isSuccess).toBe(true));
  expect(sentBodies()).toEqual([payload]);
  expect(store.getState().UiContext.actionErrorOrTimeoutState).toBeUndefined();
  const report = phone.events.find(({ name }) => name === 'RETRIGGER_API_CALL');
  expect(JSON.stringify(report)).toContain('PAY');
  expect(JSON.stringify(report)).not.toContain('secret');
});

test.each([
  ['REFRESH', { pageUri: '/shown?id=1' }],
  ['CLIENT_CHECK_INTERNET', { deviceMetadata: { daId: 'simulated-advertisement-id' } }],
])('the action %s sends the request %j', async (type, body) => {
  answer({});
  // Among tabs, the last route is often not the one on screen.
  const state = { index: 1, routes: [{}, { params: { url: '/shown?id=1' } }, {}] };
  const wrapper = ({ children }: PropsWithChildren) => (
    <NavigationContext value={{ getState: () => state } as never}>{children}</NavigationContext>
  );
  const { result } = await renderHook(useActionHandler, { wrapper });
  await act(() => result.current.handler({ type }));
  await waitFor(() => expect(sentBodies()).toEqual([body]));
  expect(result.current.actionState.isUninitialized).toBe(true);
});

test('the app completes the consent data of a form, in the form’s own record', async () => {
  answer({});
  const { result } = await renderHook(useActionHandler);
  const action = { type: 'AGREE', params: { isConsentDataRequired: true } };
  const options = { consentData: { version: 3 } as ConsentData };
  await act(() => result.current.handler(action, options));
  const consentData = {
    version: 3,
    userIP: expect.any(String),
    currentTimeStamp: expect.any(Number),
    deviceId: 'simulated-phone-1',
    deviceInfo: expect.stringContaining('Simulated'),
  };
  expect(options).toEqual({ consentData });
  await waitFor(() =>
    expect(sentBodies()).toMatchObject([{ actionRequestContext: { consentData } }]),
  );

  phone.reject('DeviceModule', 'getDeviceId', new Error('no id'));
  await expect(result.current.handler(action)).rejects.toThrow('no id');
  expect(server.requests).toHaveLength(1);
});

describe('a fresh page is held back', () => {
  const onIdle = jest.fn();
  const balance = {
    type: 'KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT',
    params: {
      clLibraryAction: { params: { credDetails: { token: 'T' } } },
      postExecuteAction: { type: 'CHECK' },
    },
  };

  async function onPage() {
    const work = createPageWork(onIdle, () => undefined);
    const wrapper = ({ children }: PropsWithChildren) => (
      <PageWorkScope begin={work.begin}>{children}</PageWorkScope>
    );
    return { work, ...(await renderHook(useActionHandler, { wrapper })) };
  }
  const report = (fields: object) =>
    act(async () => phone.raise('RiloUpiHandlerModule', 'RILO_UPI_CALLBACK', fields));

  test('from the tap until the call that needs the PIN has been answered', async () => {
    let end = () => {};
    const after = new Promise<void>((resolve) => {
      end = resolve;
    });
    server.script([{ after, body: { RESPONSE: { actionSuccess: true } } }]);
    phone.answer('RiloUpiHandlerModule', 'getCredentialInSameTask', undefined);
    const { work, result } = await onPage();
    const isOutdated = work.watchForChange();
    await act(() => result.current.handler(balance));
    expect(phone.calls('RiloUpiHandlerModule', 'getCredentialInSameTask')).toHaveLength(1);
    expect(server.requests).toHaveLength(0);
    await report({ callbackType: 'RILO_UPI_LIFECYCLE_CALLBACK', lifecycleState: 'created' });
    await report({ callbackType: 'RILO_UPI_CREDENTIAL_CALLBACK', credentialResultData: 'block' });
    await waitFor(() => expect(server.requests).toHaveLength(1));
    expect([onIdle.mock.calls.length, isOutdated()]).toEqual([0, false]);
    end();
    await waitFor(() => expect(onIdle).toHaveBeenCalledTimes(1));
    expect(isOutdated()).toBe(true);
  });

  test('only until the view that waits for a PIN is removed, or a call has taken too long', async () => {
    jest.useFakeTimers();
    phone.answer('RiloUpiHandlerModule', 'getCredentialInSameTask', undefined);
    const { work, result, unmount } = await onPage();
    await act(() => result.current.handler(balance));
    await act(() => jest.advanceTimersByTimeAsync(600_000));
    expect(onIdle).not.toHaveBeenCalled();
    await unmount();
    await jest.advanceTimersByTimeAsync(1);
    expect(onIdle).toHaveBeenCalledTimes(1);

    work.begin();
    await jest.advanceTimersByTimeAsync(600_000);
    expect(onIdle).toHaveBeenCalledTimes(2);
    jest.useRealTimers();
  });
});

describe('repeated taps', () => {
  /** The taps that have reached the backend. A call may be sent more than once. */
  function sentTaps() {
    const bodies = sentBodies() as { actionRequestContext: { tap: number } }[];
    return [...new Set(bodies.map(({ actionRequestContext }) => actionRequestContext.tap))];
  }

  test('on the link of a card are ignored while the app collects consent data', async () => {
    answer({ actionSuccess: true });
    const action = { type: 'AGREE', params: { isConsentDataRequired: true } };
    const { result } = await renderHook(() => useActionLoader(action));
    await act(async () => {
      result.current.run();
      result.current.run();
    });
    await act(async () => result.current.run());
    await waitFor(() => expect(server.requests).toHaveLength(1));
  });

  async function tapper() {
    const { result } = await renderHook(useTapAction);
    let taps = 0;
    const params = () => ({ isConsentDataRequired: true, tap: (taps += 1) });
    return (times = 1) =>
      act(async () =>
        Array.from({ length: times }).forEach(() =>
          result.current({ type: 'PAY', params: params() }),
        ),
      );
  }

  test('are ignored until the call of the first tap has ended, even if it has failed', async () => {
    let fail = () => {};
    const failure = new Promise<void>((resolve) => {
      fail = resolve;
    });
    server.script([{ after: failure, status: 500 }]);
    const tap = await tapper();
    await tap(2);
    await waitFor(() => expect(sentTaps()).toEqual([1]));
    await tap();
    fail();
    await waitFor(async () => {
      await tap();
      expect(sentTaps()).toHaveLength(2);
    });
    expect(sentTaps()[1]).toBeGreaterThan(3);
  });

  test('work again after a few seconds if the phone never answers', async () => {
    jest.useFakeTimers();
    const tap = await tapper();
    for (const times of [1, 2]) {
      phone.delay('DeviceModule', 'getDeviceId', 1e8);
      await tap(2);
      const asked = phone.calls('DeviceModule').filter(({ call }) => call === 'getDeviceId');
      expect(asked).toHaveLength(times);
      await act(() => jest.advanceTimersByTimeAsync(5000));
    }
    jest.useRealTimers();
  });
});
