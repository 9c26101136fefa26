import { configureStore } from '@reduxjs/toolkit';
import { phone } from '@/native/simulated/phone';
import { EXPERIMENT_API_ORIGINS, PRODUCTION_API_ORIGIN } from '@/platform/settings/buildSettings';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { holdStore } from '@/platform/storeRef';
import { upcalls } from '@/platform/upcalls/upcalls';
import { loadAs } from '@/testing/phoneVariants';
import { loadRemoteConfig } from './loadRemoteConfig';
import { RemoteConfigSlice, type RemoteValues } from './RemoteConfigSlice';

const store = configureStore({
  reducer: { RemoteConfig: RemoteConfigSlice.reducer, Device: () => ({ deviceId: 'phone' }) },
  middleware: (defaults) => defaults({ serializableCheck: false }),
});
holdStore(store as never);

const updateBottomTabConfig = jest.fn();
upcalls.register('updateBottomTabConfig', updateBottomTabConfig);

const seen: RemoteValues[] = [];
const stored: RemoteValues[] = [];
store.subscribe(() => stored.push(store.getState().RemoteConfig.configStore));

async function load(overrides: Record<string, string> = {}) {
  phone.modules.FirebaseRemoteConfig.change({ overrides });
  await loadRemoteConfig((values) => seen.push(values));
}

beforeEach(async () => {
  seen.length = 0;
  stored.length = 0;
  jest.clearAllMocks();
  await phone.reset();
  await keyValueStore.clearAll();
});

test('the built-in settings are published first, then the fetched ones, which are also applied', async () => {
  await load({
    bottom_tab_config: '{"items":[]}',
    transaction_ledger_config: '{"limit":1}',
    new_relic_enabled: 'false',
    new_endpoint_enabled: 'true',
    added_remotely: 'yes',
  });

  expect(seen.map((values) => values.transaction_ledger_config?.asString())).toEqual([
    expect.stringContaining('"limit":49'),
    '{"limit":1}',
  ]);
  expect(stored).toEqual(seen);
  expect(updateBottomTabConfig.mock.calls).toEqual([[{ items: [] }]]);
  expect(await keyValueStore.get('TRANSACTION_LEDGER_CONFIG')).toBe('{"limit":1}');
  expect(EXPERIMENT_API_ORIGINS).toContain(await keyValueStore.get('aapi_base_url'));
  expect(phone.modules.NewRelicAgent.state.isShutDown).toBe(true);
  expect(phone.calls('RemoteConfigModule')).toEqual([]);

  const [, shutDown, fetched] = phone.events;
  expect(shutDown).toMatchObject({
    service: 'VurorovInsight',
    name: 'NEW_RELIC_SHUTDOWN',
    attributes: { msg: 'new relic shutdown from remote config' },
  });
  expect(fetched).toMatchObject({ service: 'VurorovInsight', name: 'FB_REMOTE_CONFIG_FETCH' });
  expect(JSON.parse(String(fetched?.attributes.values))).toMatchObject({
    added_remotely: 'yes',
    pre_cache_enabled: 'true',
    report_scan_problem_interval: '10000',
  });
});

test('empty settings for the tabs and the ledger are ignored', async () => {
  await load({ bottom_tab_config: '', transaction_ledger_config: '' });
  expect(updateBottomTabConfig).not.toHaveBeenCalled();
  expect(await keyValueStore.get('TRANSACTION_LEDGER_CONFIG')).toBeNull();
  expect(await keyValueStore.get('aapi_base_url')).toBe(PRODUCTION_API_ORIGIN);
});

const error = new Error('no');
const fail = (call: Parameters<typeof phone.reject<'FirebaseRemoteConfig'>>[1]) => () =>
  phone.reject('FirebaseRemoteConfig', call, error);
const failTabs = () =>
  updateBottomTabConfig.mockImplementationOnce(() => {
    throw error;
  });

const insightFirst = ['VurorovInsight', 'NewRelicAgent'];
const relicFirst = ['NewRelicAgent', 'VurorovInsight'];
const provider = { msg: 'remoteConfig provider error' };

test.each([
  ['REMOTE_CONFIG_SET_DEFAULT_FAILED', fail('setDefaults'), {}, insightFirst, 0],
  ['REMOTE_CONFIG_SET_CONFIG_FAILED', fail('setMinimumFetchInterval'), {}, relicFirst, 1],
  ['REMOTE_CONFIG_PROVIDER_FAILED', fail('fetchAndActivate'), provider, insightFirst, 1],
  ['REMOTE_CONFIG_PROVIDER_FAILED', failTabs, provider, insightFirst, 2],
])(
  'a failure is reported as %s and ends the load',
  async (name, prepare, params, order, published) => {
    prepare();
    await load();
    const attributes = {
      type: 'REMOTE_CONFIG_EVENT',
      error: '{"name":"Error","message":"no"}',
      ...params,
    };
    expect(phone.events).toMatchObject(order.map((service) => ({ service, name, attributes })));
    expect(seen).toHaveLength(published);
    expect(await keyValueStore.get('aapi_base_url')).toBeNull();
  },
);

test('the tabs and the API origin are set even if native modules never answer', async () => {
  const ios = loadAs('ios', () => ({
    ...(require('./loadRemoteConfig') as typeof import('./loadRemoteConfig')),
    ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
    ...(require('@/platform/upcalls/upcalls') as typeof import('@/platform/upcalls/upcalls')),
    ...(require('@/platform/storeRef') as typeof import('@/platform/storeRef')),
    ...(require('@/platform/storage/keyValueStore') as typeof import('@/platform/storage/keyValueStore')),
  }));
  ios.holdStore(store as never);
  ios.upcalls.register('updateBottomTabConfig', updateBottomTabConfig);
  ios.phone.modules.FirebaseRemoteConfig.change({ overrides: { new_relic_enabled: 'false' } });
  const silence = new Promise<never>(() => undefined);
  ios.phone.answer('RemoteConfigModule', 'setMLKitConfigValue', silence);
  ios.phone.answer('NewRelicAgent', 'shutDown', silence);

  jest.useFakeTimers();
  const loading = ios.loadRemoteConfig(() => undefined);
  await jest.advanceTimersByTimeAsync(10_000);
  await loading;
  jest.useRealTimers();
  expect(updateBottomTabConfig).toHaveBeenCalledTimes(1);
  expect(await ios.keyValueStore.get('aapi_base_url')).toBe(PRODUCTION_API_ORIGIN);
  expect(ios.phone.events.map(({ name }) => name)).not.toContain('NEW_RELIC_SHUTDOWN');
});
