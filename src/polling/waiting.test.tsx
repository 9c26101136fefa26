import { act, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { AppStateProvider } from '@/app/App';
import '@/app/features';
import { Pages } from '@/app/Pages';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { PollingContext, PollingStatusResponse } from '@/network/wire/polling';

const statusApi = {
  url: 'api/status',
  method: 'POST',
  postRequestBody: { bindDeviceStatusRequest: { id: 'B1' } },
};
const binding: PollingContext = {
  pollingType: 'DEVICE_BINDING',
  interval: 2000,
  threshold: 20_000,
  clientOtpListenEnabled: true,
  deviceBindingOtpAuthContext: { otpRegex: '\\d{6}', senderIdRegex: '^VM-', smsRegex: 'binding' },
  statusApi,
  action: { type: 'KVUPI__DEVICE_BINDING' },
  fallBackAction: { type: 'KVUPI__DEVICE_BINDING', params: { id: 'B1' } },
};
const unchanged: PollingStatusResponse = {
  success: true,
  hasStateChanged: false,
  actionResponseContext: {
    type: 'UPDATE_POLLING_CONTEXT_RESPONSE',
    updatedPollingContext: { statusApi },
  },
};
const bound: PollingStatusResponse = {
  success: true,
  hasStateChanged: true,
  actionResponseContext: {
    type: 'DEFAULT_ACTION_RESPONSE',
    tracking: { ck: 'DeviceBindingSuccess' },
    action: {
      type: 'KVUPI__AUTO_FETCH_AND_AUTO_LINK',
      params: { updatedLoadingWidgetTitleText: 'Linking your accounts' },
    },
  },
};

let context: PollingContext;
/** What the status call answers; none: nothing, ever. */
let status: PollingStatusResponse | 'FAILS' | undefined;
let statusCalls: unknown[];
let actions: Record<string, unknown>[];

globalThis.fetch = async (input, init) => {
  const body = JSON.parse((init?.body as string | undefined) ?? '{}');
  if ((input as string).endsWith(statusApi.url)) {
    statusCalls.push(body);
    return status ? answer(status, status === 'FAILS' ? 500 : 200) : new Promise(() => undefined);
  }
  if (body.actionRequestContext) {
    actions.push(body.actionRequestContext);
    return answer({ actionSuccess: true });
  }
  const data = {
    items: [{ title: { text: 'Verifying your number' }, subTitle: { text: 'Do not switch apps' } }],
    pollingContext: context,
  };
  const slot = { slotType: 'WIDGET', elementId: 'a', widget: { type: 'LOADING_WIDGET', data } };
  return answer({ pageData: { pageTTL: 60_000, hardTTL: 60_000 }, slots: [slot] });
};
const answer = (RESPONSE: unknown, code = 200) =>
  new Response(JSON.stringify({ RESPONSE }), { status: code });

const { ActivityStateModule, AppStateMonitor, Connectivity, DeviceModule, KeepAwake } =
  phone.modules;
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const leaveApp = () => act(async () => AppStateMonitor.change({ place: 'background' }));
const errorScreens = () =>
  navigationRef.getRootState()?.routes.map(({ params }) => {
    const { errorScreenType, url } = (params ?? {}) as PageRouteParams;
    return errorScreenType ?? url;
  });
const bindingEvents = () =>
  phone.events.filter(({ name }) => name.startsWith('BINDING_')).map(({ name }) => name);

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  await phone.reset();
  context = binding;
  status = unchanged;
  statusCalls = [];
  actions = [];
});
afterEach(() => jest.useRealTimers());

async function open() {
  await render(
    <Provider store={store}>
      <AppStateProvider>
        <Pages />
      </AppStateProvider>
    </Provider>,
  );
  await act(async () => resetNavigationStack(Routes.Home, { url: `/wait/${Math.random()}` }));
  await pass(100);
  await waitFor(() => screen.getByText('Verifying your number'));
}

test('a phone is bound: the code goes to the server, and the accounts are linked', async () => {
  await open();
  expect(KeepAwake.state.isActive).toBe(true);
  await act(async () =>
    DeviceModule.change({ sms: { senderId: 'VM-KAVORA', text: '123456 is your binding code' } }),
  );
  await pass(2000);
  expect(statusCalls).toEqual([
    { bindDeviceStatusRequest: { id: 'B1' } },
    { bindDeviceStatusRequest: { id: 'B1', otp: '123456', senderId: 'VM-KAVORA' } },
  ]);
  expect(JSON.stringify(phone.events)).not.toContain('123456');

  status = bound;
  await pass(4000);
  expect(screen.getByText('Linking your accounts')).toBeTruthy();
  expect(actions).toEqual([
    {
      type: 'KVUPI__AUTO_FETCH_AND_AUTO_LINK',
      updatedLoadingWidgetTitleText: 'Linking your accounts',
      mode: 'clear',
    },
  ]);
  expect(DeviceModule.state.smsListener).toBeNull();
  expect(ActivityStateModule.state.listeners).toBe(0);

  await leaveApp();
  await act(async () => DeviceModule.change({ sims: [] }));
  await pass(30_000);
  expect(bindingEvents()).toEqual([]);
  await act(async () => Connectivity.change({ network: 'offline' }));
  expect(errorScreens()).toEqual(['NO_INTERNET']);
});
