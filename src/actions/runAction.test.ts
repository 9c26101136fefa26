import { BackHandler } from 'react-native';
import type { Action } from '@/network/wire/action';
import type { Tracking } from '@/network/wire/tracking';
import { loadAs } from '@/testing/phoneVariants';

/** What became of an action, in order. */
let mockEffects: string[] = [];

jest.mock('@/navigation/navigationService', () => {
  const record = (name: string) => (_route?: string, params?: { url: string }) =>
    void mockEffects.push([name, params?.url].filter(Boolean).join(' '));
  return { push: record('push'), goBack: record('goBack') };
});
jest.mock('@/designsystem/feedback/Vibrator', () => ({
  Vibrator: { startVibration: () => void mockEffects.push('vibrate') },
}));

const load = (system: 'android' | 'ios') =>
  loadAs(system, () => ({
    ...(require('./runAction') as typeof import('./runAction')),
    ...(require('@/app/store') as typeof import('@/app/store')),
    ...(require('@/platform/ui/UiContextSlice') as typeof import('@/platform/ui/UiContextSlice')),
    ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
    ...(require('@/platform/device/DeviceInfoSlice') as typeof import('@/platform/device/DeviceInfoSlice')),
  }));
jest.spyOn(BackHandler, 'exitApp').mockImplementation(() => void mockEffects.push('exit'));

const systems = { android: load('android'), ios: load('ios') };

async function effectsOf(
  action: Action,
  { system = 'android', isOnline = true }: { system?: 'android' | 'ios'; isOnline?: boolean } = {},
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
    getState: () => ({ routes: [] }),
  };
  await runAction({
    action,
    view: {
      navigation: navigation as never,
      startCall: async () => void mockEffects.push('post'),
      setClientActionLoading: () => undefined,
      setDidCLActionFail: () => undefined,
      capture: {},
    },
  });
  const asked = phone.callLog.filter(({ call }) => /^(open|exit|show)/.test(call));
  const missing = phone.events.filter(({ name }) => name === 'SERVICE_MISSING');
  return [...mockEffects, ...asked.map(({ call }) => call), ...missing.map(() => 'missing')];
}

const url = '/a';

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
  ['KVUPI__SEND_MONEY_INIT', ['missing'], ['vibrate']],
  ['CLIENT_INTENT_CLOSE', ['missing'], ['missing']],
  ['CLIENT_IN_APP_INTENT_CLOSE', ['missing'], ['vibrate']],
  ['CX__OPEN_WEB_VIEW', ['missing'], ['vibrate']],
  ['NO_INTERNET_RETRY', ['vibrate'], ['vibrate']],
  ['CALLBACK_FUNCTION', ['called'], ['called'], { params: { callback } }],
  ['CALLBACK_FUNCTION', [], []],
  ['NATIVE_OPEN_SETTINGS', ['openAppSettings'], ['openAppSettings']],
  ['CLIENT_APP_EXIT', ['pop', 'exitApp'], ['pop', 'exitApp'], { params: { popScreen: true } }],
  ['CLIENT_DOWNLOAD_QR', [], []],
])('%s: online %j, offline %j', async (type, online, offline, fields = {}) => {
  const action = { type, ...fields };
  expect(await effectsOf(action)).toEqual(online);
  expect(await effectsOf(action, { isOnline: false })).toEqual(offline);
});

function callback() {
  mockEffects.push('called');
}

test.each([
  ['KVUPI__SEND_MONEY_INIT_V2', ['showBlockingView']],
  ['KVREWARDS__INITIATE_REDEMPTION', ['missing']],
  ['NATIVE_EXIT_APP', ['exit']],
])('on iOS, while the screen is being recorded, %s: %j', async (type, effects) => {
  expect(await effectsOf({ type }, { system: 'ios' })).toEqual(effects);
});

test('a tap is reported even when it is refused, and marks a launch that was clean', async () => {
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
