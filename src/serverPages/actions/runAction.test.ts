import { BackHandler } from 'react-native';
import type { Action } from '@/network/wire/action';
import type { Tracking } from '@/network/wire/tracking';
import { updateAppLaunchState } from '@/session/AuthSlice';
import { loadAs } from '@/testing/phoneVariants';
import type { ActionInvocation } from './ActionInvocation';

/** All effects of an action, in the order in which they happened. */
let mockEffects: string[] = [];

jest.mock('@/navigation/navigationService', () => {
  const record = (name: string) => (_route?: string, params?: { url: string }) =>
    void mockEffects.push([name, params?.url].filter(Boolean).join(' '));
  return {
    push: record('push'),
    pushOnTop: record('push'),
    replaceNavigationStack: record('replace'),
    navigateToHomepage: record('home'),
    canGoBack: () => true,
    goBack: record('goBack'),
    openRoutes: () => [],
  };
});
jest.mock('@/money/payments/IntentPayUtil', () => ({
  isAskedForInside: () => false,
  IntentPayUtil: {
    getInstance: () => ({ closeIntentWithData: () => void mockEffects.push('endIntent') }),
  },
}));
jest.mock('@/designsystem/feedback/Vibrator', () => ({
  Vibrator: { startVibration: () => void mockEffects.push('vibrate') },
}));

const load = (system: 'android' | 'ios') =>
  loadAs(system, () => {
    require('@/outside/supportChat/register');
    const { paymentCases } =
      require('@/money/payments/paymentCases') as typeof import('@/money/payments/paymentCases');
    const { registerActionCase } = require('./actionCases') as typeof import('./actionCases');
    // Cases that are loaded later would be loaded for the wrong system, so these are registered
    // now.
    for (const [type, run] of Object.entries(paymentCases)) {
      registerActionCase(type as keyof typeof paymentCases, run);
    }
    return {
      ...(require('./runAction') as typeof import('./runAction')),
      ...(require('@/app/store') as typeof import('@/app/store')),
      ...(require('@/platform/ui/UiContextSlice') as typeof import('@/platform/ui/UiContextSlice')),
      ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
      ...(require('@/platform/device/DeviceInfoSlice') as typeof import('@/platform/device/DeviceInfoSlice')),
    };
  });
jest.spyOn(BackHandler, 'exitApp').mockImplementation(() => void mockEffects.push('exit'));

const systems = { android: load('android'), ios: load('ios') };

async function effectsOf(
  action: Action,
  {
    system = 'android',
    isOnline = true,
    ...run
  }: { system?: 'android' | 'ios'; isOnline?: boolean } & Partial<ActionInvocation> = {},
) {
  const { phone, runAction, store, updateInternetConnection, setPageTimeoutOrErrorState } =
    systems[system];
  await phone.reset();
  phone.modules.RiloUpiHandlerModule.change({ recording: 'running' });
  store.dispatch(updateInternetConnection(isOnline));
  store.dispatch(setPageTimeoutOrErrorState({ url: '/failed' }));
  mockEffects = [];
  const navigation = {
    canGoBack: () => true,
    goBack: () => void mockEffects.push('pop'),
    getState: () => ({ index: 0, routes: [] }),
  };
  await runAction({
    ...run,
    action,
    onShare: () => void mockEffects.push('shared'),
    view: {
      navigation: navigation as never,
      startCall: async () => void mockEffects.push('post'),
      setClientActionLoading: () => undefined,
      setDidCLActionFail: () => undefined,
      capture: {},
    },
  });
  await new Promise(setImmediate);
  const asked = phone.callLog.filter(({ call }) => /^(open|exit|show|copy)/.test(call));
  const missing = phone.events.filter(({ name }) => name === 'SERVICE_MISSING');
  return [
    ...mockEffects,
    ...asked.map(({ call }) => call),
    ...missing.map(({ attributes }) => `no ${String(attributes.service)}`),
  ];
}

const url = '/a';
const payment = 'push /txn/paymode/status';
const upiIntent = 'upi://pay?pa=meera@kavora';

test.each<[type: string, online: string[], offline: string[], fields?: Omit<Action, 'type'>]>([
  ['NAVIGATION', ['push /a'], ['push /a'], { url }],
  ['NAVIGATION', ['openUrl'], ['openUrl'], { url, screenType: 'openUrlExternal' }],
  ['NAVIGATION', [], []],
  ['CLIENT_CLOSE_PAGE', ['goBack'], ['goBack']],
  ['REFRESH', [], ['vibrate']],
  ['CLIENT_REFETCH_PAGE', ['push /failed'], ['push /failed']],
  ['KVUPI__ANY', ['post'], ['vibrate']],
  ['API_CALL', ['post'], ['vibrate']],
  ['DISABLED', ['post'], ['post']],
  ['constructor', ['post'], ['vibrate']],
  ['KVUPI__SEND_MONEY_INIT', [payment], ['vibrate']],
  ['KVUPI__SEND_MONEY_INIT_V2', [payment], ['vibrate']],
  [
    'KVUPI__SEND_MONEY_INIT_V2',
    ['replace /txn/paymode/status'],
    ['vibrate'],
    { params: { navigationMode: 'replace' } },
  ],
  ['KVUPI__ACCEPT_COLLECT_REQUEST_PAY', ['post'], ['vibrate']],
  ['KVUPI__BLOCK_USER', ['post'], ['post']],
  ['CLIENT_HANDLE_BACKPRESS', ['push /a'], ['push /a'], { url }],
  ['CLIENT_INTENT_CLOSE', ['endIntent'], ['endIntent']],
  ['CLIENT_IN_APP_INTENT_CLOSE', ['endIntent'], ['vibrate']],
  ['CLIENT_CANCEL_INTENT_TXN', ['goBack', 'endIntent'], ['goBack', 'endIntent']],
  ['WEBVIEW_PAYMENT_INTENT', ['push /txn/amt'], ['push /txn/amt'], { params: { upiIntent } }],
  ['WEBVIEW_PAYMENT_INTENT', [], []],
  ['CLIENT_INVOKE_CX', ['showFAQs'], ['vibrate']],
  ['CLIENT_SHARE', ['shared'], ['shared'], { params: { dataAction: { shareContext: {} } } }],
  ['CLIENT_SHARE', [], []],
  [
    'CLIENT_SHARE_IMAGE',
    ['no openShareDialog'],
    ['no openShareDialog'],
    { params: { dataAction: { shareContext: {} } } },
  ],
  ['CLIENT_SHARE_IMAGE', [], []],
  ['CLIENT_SEND_MAIL', ['openUrl'], ['openUrl']],
  [
    'CLIENT_COPY_TO_CLIPBOARD',
    ['copyToClipboard'],
    ['copyToClipboard'],
    { params: { clipboardText: 'a' } },
  ],
  ['CLIENT_COPY_TO_CLIPBOARD', [], []],
  ['FORCE_APP_UPDATE', ['openUrl'], ['openUrl']],
  ['NO_INTERNET_RETRY', ['vibrate'], ['vibrate']],
  ['CALLBACK_FUNCTION', ['called'], ['called'], { params: { callback } }],
  ['CALLBACK_FUNCTION', [], []],
  ['NATIVE_OPEN_SETTINGS', ['openAppSettings'], ['openAppSettings']],
  ['CLIENT_APP_EXIT', ['pop', 'exitApp'], ['pop', 'exitApp'], { params: { popScreen: true } }],
  ['CLIENT_DOWNLOAD_QR', [], []],
])('the action %s causes %j online and %j offline', async (type, online, offline, fields = {}) => {
  const action = { type, ...fields };
  expect(await effectsOf(action)).toEqual(online);
  expect(await effectsOf(action, { isOnline: false })).toEqual(offline);
});

function callback() {
  mockEffects.push('called');
}

test.each([
  ['KVUPI__SEND_MONEY_INIT_V2', ['showBlockingView']],
  ['KVUPI__ACCEPT_COLLECT_REQUEST_PAY', ['showBlockingView']],
  ['KVREWARDS__INITIATE_REDEMPTION', [payment]],
  ['CLIENT_CANCEL_INTENT_TXN', ['home', 'endIntent']],
  ['NATIVE_EXIT_APP', ['exit']],
])('on iOS, while the screen is being recorded, the action %s causes %j', async (type, effects) => {
  expect(await effectsOf({ type }, { system: 'ios' })).toEqual(effects);
});

test('a tap without a connection is still reported and still marks the launch as dirty', async () => {
  const { phone, store } = systems.android;
  const tracking = { ck: 'Pay', wn: 'BUTTON' };
  await effectsOf({ type: 'KVUPI__ANY', tracking }, { isOnline: false });
  expect(phone.events).toContainEqual(expect.objectContaining({ name: 'Pay_wd_it' }));
  expect(store.getState().Auth.appLaunchState).toBe('DIRTY');

  for (const none of [{}, null]) {
    await effectsOf({ type: 'NAVIGATION', tracking: none as Tracking });
    expect(phone.events).toEqual([]);
  }
});

test.each([
  ['a request for the app’s own data', { dataSyncRequests: [] }],
  ['a request for the next part of a list', { isAutomatic: true }],
])('%s does not mark the launch as dirty', async (_, run) => {
  const { store } = systems.android;
  store.dispatch(updateAppLaunchState('CLEAN'));
  await effectsOf({ type: 'MORE' }, run);
  expect(store.getState().Auth.appLaunchState).toBe('CLEAN');
});
