import { setChance } from '@/platform/chance';
import { ACTIVITY_STOP_EVENT, APP_STATE_EVENT } from '../contracts/appState';
import { CONNECTIVITY_EVENT } from '../contracts/connectivity';
import { AIRPLANE_MODE_EVENT, SIM_CARD_EVENT } from '../contracts/device';
import { hasNativeCall, nativeModule, onNativeEvent } from '../nativeModule';
import { phone } from './phone';

const device = nativeModule('DeviceModule');

beforeEach(() => phone.reset());

function heard(name: Parameters<typeof onNativeEvent>[0], event: string) {
  const payloads: unknown[] = [];
  onNativeEvent(name, event, (payload) => payloads.push(payload));
  return payloads;
}

describe('scripted answers', () => {
  it('are used once, in their order, before the module answers again', async () => {
    phone.answer('DeviceModule', 'getUserAgent', 'first');
    phone.reject('DeviceModule', 'getUserAgent', new Error('no answer'));
    await expect(device.getUserAgent()).resolves.toBe('first');
    await expect(device.getUserAgent()).rejects.toThrow('no answer');
    await expect(device.getUserAgent()).resolves.toContain('Android');
  });
});

test('the simulated phone can lack a call or a whole module, like older builds', async () => {
  phone.remove('DeviceModule', 'getOpenGlVersion');
  expect(hasNativeCall('DeviceModule', 'getOpenGlVersion')).toBe(false);
  expect(hasNativeCall('DeviceModule', 'getUserAgent')).toBe(true);
  phone.remove('DeviceModule');
  await expect(device.getUserAgent()).rejects.toThrow('DeviceModule is missing');
});

test('the simulated phone logs calls without their secrets', async () => {
  await nativeModule('SecureStorage').set('service', 'name', 'secret');
  expect(phone.calls('SecureStorage')).toMatchObject([
    { call: 'set', args: ['service', 'name', '•••'] },
  ]);
});

test('the simulated phone records what was shared, and prevents captures of the screen until the last page allows them', async () => {
  const { ShareSheet, ScreenCapture } = phone.modules;
  const content = { title: 'Share', message: 'Hello' };
  await nativeModule('ShareSheet').open(content);
  expect(ShareSheet.state.shared).toEqual([content]);

  const capture = nativeModule('ScreenCapture');
  await capture.prevent();
  await capture.prevent();
  await capture.allow();
  expect(ScreenCapture.state.isPrevented).toBe(true);
  await capture.allow();
  expect(ScreenCapture.state.isPrevented).toBe(false);
});

test('the simulated phone returns the last result to the app that has asked for a payment, and brings that app to the front', async () => {
  const { UPIPayHandlerModule: asker, AppStateMonitor } = phone.modules;
  const { closeActivityWithDataAfterTimeout: close } = nativeModule('UPIPayHandlerModule');
  jest.useFakeTimers();
  await close({ Status: 'FAILURE' }, 9000);
  await close({ Status: 'SUCCESS' }, 3000);
  await jest.advanceTimersByTimeAsync(2999);
  expect(AppStateMonitor.state.place).toBe('active');
  await jest.runAllTimersAsync();
  expect(asker.state.received).toMatchObject([{ result: { Status: 'SUCCESS' } }]);
  expect(AppStateMonitor.state).toMatchObject({ place: 'background', hasEnded: true });

  await close({ Status: 'SUCCESS' }, 3000);
  phone.restart();
  await jest.runAllTimersAsync();
  expect(asker.state).toEqual({ pending: null, received: [] });
  jest.useRealTimers();
});

test('the simulated phone keeps its settings and secrets after a restart, but not after a reset', async () => {
  const storage = nativeModule('SecureStorage');
  const services = async () => [
    await storage.services(),
    phone.modules.DeviceModule.state.sims.length,
  ];
  await storage.set('service', 'name', 'secret');
  phone.modules.DeviceModule.change({ sims: [] });
  phone.restart();
  expect(await services()).toEqual([['service'], 0]);
  expect(await storage.get('service')).toEqual({ username: 'name', secret: 'secret' });
  await phone.reset();
  expect(await services()).toEqual([[], 2]);
});

describe('remote settings', () => {
  const settings = nativeModule('FirebaseRemoteConfig');
  let time = 0;
  let restoreChance: () => void;

  beforeEach(() => {
    restoreChance = setChance({ now: () => time });
  });
  afterEach(() => restoreChance());

  async function start() {
    phone.restart();
    await settings.setDefaults({ limit: '1', text: 'default' });
    const before = await settings.getAll();
    await settings.setMinimumFetchInterval(300_000);
    const hasChanged = await settings.fetchAndActivate();
    return { before: before.limit, after: (await settings.getAll()).limit, hasChanged };
  }

  it('are fetched again after the interval, or after one was changed by hand', async () => {
    const { FirebaseRemoteConfig } = phone.modules;
    expect(await start()).toEqual({ before: '1', after: '1', hasChanged: false });
    FirebaseRemoteConfig.change({ overrides: { limit: '2' } });
    expect(await start()).toEqual({ before: '1', after: '2', hasChanged: true });
    expect(await settings.getAll()).toEqual({ limit: '2', text: 'default' });

    // New values are not fetched before the interval has passed.
    FirebaseRemoteConfig.change({ overrides: { limit: '3' } });
    FirebaseRemoteConfig.change({ fetchedAt: time });
    time += 299_999;
    expect(await start()).toEqual({ before: '2', after: '2', hasChanged: false });
    time += 1;
    expect(await start()).toEqual({ before: '2', after: '3', hasChanged: true });
  });
});

describe('permissions', () => {
  const permissions = nativeModule('Permissions');
  const camera = 'android.permission.CAMERA';

  it('are blocked after the second refusal, which only a request reports', async () => {
    phone.modules.Permissions.change({ answers: { [camera]: 'denied' } });
    const results = [];
    for (let request = 0; request < 3; request += 1) {
      results.push((await permissions.requestMultiple([camera]))[camera]);
    }
    expect(results).toEqual(['denied', 'blocked', 'blocked']);
    expect(await permissions.check(camera)).toBe('denied');
  });

  it('are granted by default, and unavailable on the other system', async () => {
    expect(await permissions.requestMultiple([camera, 'ios.permission.CAMERA'])).toEqual({
      [camera]: 'granted',
      'ios.permission.CAMERA': 'unavailable',
    });
  });
});

describe('events', () => {
  it('report a stopped app until each start has been followed by a stop', async () => {
    const activity = nativeModule('ActivityStateModule');
    const stops = heard('ActivityStateModule', ACTIVITY_STOP_EVENT);
    const visit = (place: 'active' | 'background') =>
      phone.modules.AppStateMonitor.change({ place });
    await activity.startToEmitStopEvent();
    await activity.startToEmitStopEvent();
    await activity.stopToEmitEmitStopEvent();
    visit('background');
    expect(stops).toHaveLength(1);
    visit('active');
    await activity.stopToEmitEmitStopEvent();
    visit('background');
    expect(stops).toHaveLength(1);
  });

  it('report the app state and the network to a new listener, and then each change', () => {
    const states = heard('AppStateMonitor', APP_STATE_EVENT);
    const networks = heard('Connectivity', CONNECTIVITY_EVENT);
    phone.modules.AppStateMonitor.change({ place: 'inactive' });
    phone.modules.Connectivity.change({ network: '2g' });
    phone.modules.Connectivity.change({ isSlow: true });
    phone.modules.Connectivity.change({ isAirplaneModeOn: true });
    expect(states).toEqual(['active', 'inactive']);
    expect(networks).toEqual([
      { isConnected: true, type: 'wifi', details: {} },
      { isConnected: true, type: 'cellular', details: { cellularGeneration: '2g' } },
      { isConnected: false, type: 'none', details: null },
    ]);
  });

  it('deliver the code of each SMS that matches all patterns', async () => {
    const codes: string[] = [];
    const receive = (senderId: string, text: string) =>
      phone.modules.DeviceModule.change({ sms: { senderId, text } });
    const patterns = { otpRegex: '\\b\\d{6}\\b', senderIdRegex: '^VK-', smsRegex: 'code' };
    await device.startListeningForSMSReceived(patterns, ({ otp }) => codes.push(otp));
    receive('VK-BANK', 'Your code is 123456');
    receive('VK-BANK', 'Your code is 654321');
    receive('9000000001', 'Your code is 111111');
    receive('VK-BANK', 'Pay 222222');
    const anybody = { ...patterns, senderIdRegex: '' };
    await device.startListeningForSMSReceived(anybody, ({ otp }) => codes.push(otp));
    receive('9000000001', 'Your code is 333333');
    expect(codes).toEqual(['123456', '654321']);
  });

  it('report changes of SIM cards and airplane mode after they were started', async () => {
    const sims = heard('DeviceModule', SIM_CARD_EVENT);
    const airplane = heard('DeviceModule', AIRPLANE_MODE_EVENT);
    const { Connectivity, DeviceModule } = phone.modules;
    Connectivity.change({ isAirplaneModeOn: true });
    await device.startListeningForAirplaneModeChanges();
    await device.startListeningForSimCardChanges();
    Connectivity.change({ isAirplaneModeOn: false });
    const [first, second] = DeviceModule.state.sims;
    DeviceModule.change({ sims: second ? [second] : [] });
    DeviceModule.change({ sims: first && second ? [first, second] : [] });
    expect(airplane).toEqual([false]);
    expect(sims).toEqual(['LOADED', 'ABSENT', 'LOADED']);
  });
});

test('the simulated phone records nothing more of the monitoring agent after it was shut down', async () => {
  const agent = nativeModule('NewRelicAgent');
  await agent.recordCustomEvent('type', 'before', { a: 1 });
  await agent.shutDown();
  await agent.recordCustomEvent('type', 'after', {});
  expect(phone.events).toMatchObject([
    { service: 'NewRelicAgent', type: 'type', name: 'before', attributes: { a: 1 } },
    { type: 'shutDown' },
  ]);
});
