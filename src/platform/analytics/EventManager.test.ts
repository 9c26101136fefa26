/*
 * Checks on a simulated phone which services an event reaches and with which attributes. Each test
 * calls start() to load the modules afresh, so page context and breadcrumbs begin empty; some then
 * fill them through show(). The events that the phone recorded are compared at the end, also for
 * failing services and a development build.
 */
import { loadAs } from '@/testing/phoneVariants';
import type { AnalyticsSink } from './EventManager';

/** Starts the app again, so that it has shown no pages yet. */
function start(system: 'android' | 'ios' = 'android') {
  // The modules are required inside the callback because page context and breadcrumbs are
  // module-level variables, which a top-level import would carry from one test to the next.
  return loadAs(system, () => {
    const { phone } =
      require('@/native/simulated/phone') as typeof import('@/native/simulated/phone');
    const { holdStore } = require('@/platform/storeRef') as typeof import('@/platform/storeRef');
    const { upcalls } =
      require('@/platform/upcalls/upcalls') as typeof import('@/platform/upcalls/upcalls');
    const { setChance } = require('@/platform/chance') as typeof import('@/platform/chance');
    const { EventManager, NavigationManager } =
      require('./EventManager') as typeof import('./EventManager');

    holdStore({ getState: () => ({ Device: { riloUA: 'agent' } }) } as never);
    // The fixed clock tells a default timestamp, 1000, from one that a caller passes.
    setChance({ now: () => 1000 });
    const received = (service: string) => phone.events.filter((event) => event.service === service);
    const show = (pn: string) => {
      const page = { pn, pgid: `${pn}-id`, baseImpressionId: `${pn}-iid` };
      NavigationManager.setNavigationContext(page);
    };
    return { EventManager, phone, received, upcalls, show };
  });
}

/**
 * Four of these names collide with attributes that EventManager sets, so the records below show
 * which side wins.
 */
const params = { type: 'own', iid: 'own', timestamp: 1, userAgent: 'own', empty: '', zero: 0 };
const event = { eventType: 'TYPE', eventName: 'NAME', params };
/**
 * Holds after A and then B are shown: ppn and ppgid describe the previous page, iid the current
 * one.
 */
const context = { ppn: 'A', ppgid: 'A-id', iid: 'B-iid', breadCrumbs: 'A | B' };
/**
 * `type` stays 'own' because eventAttributes spreads params after it; context, timestamp and
 * userAgent come later and replace the caller's values.
 */
const fullRecord = { ...params, ...context, timestamp: 1000, userAgent: 'agent' };

test.each([
  ['android', fullRecord],
  ['ios', { type: 'own', iid: 'own', timestamp: 1, userAgent: 'agent', zero: 0 }],
] as const)(
  'on %s an event reaches every service, with the page that is shown',
  (system, newRelicRecord) => {
    const { EventManager, phone, show } = start(system);
    show('A');
    show('B');
    // Showing pages has already recorded breadcrumb events, which would otherwise precede the
    // three expected here.
    phone.events.length = 0;
    EventManager.triggerGenericClientEvent(event, ['ALL']);
    expect(phone.events).toMatchObject([
      { service: 'VurorovInsight', type: 'event', name: 'NAME' },
      { service: 'NewRelicAgent', type: 'TYPE', name: 'NAME' },
      { service: 'MoEngage', type: 'event', name: 'NAME' },
    ]);
    // The engagement service accepts no empty values.
    const { empty: _empty, zero: _zero, ...filledRecord } = fullRecord;
    expect(phone.events.map(({ attributes }) => attributes)).toEqual([
      fullRecord,
      newRelicRecord,
      filledRecord,
    ]);
  },
);

test.each<[string[] | undefined, string[]]>([
  [
    ['Relic', 'Vurorov'],
    ['NewRelicAgent', 'VurorovInsight'],
  ],
  [
    ['ALL', 'Vurorov'],
    ['VurorovInsight', 'NewRelicAgent', 'MoEngage', 'VurorovInsight'],
  ],
  [['relic', 'toString'], []],
  [undefined, []],
])('an event for the sinks %p reaches the services %p', (sinks, services) => {
  const { EventManager, phone } = start();
  // The cast lets through names that are no sink, such as 'relic' in the wrong case or the
  // inherited 'toString'.
  EventManager.triggerGenericClientEvent(event, sinks as AnalyticsSink[] | undefined);
  expect(phone.events.map(({ service }) => service)).toEqual(services);
});

test('an event reaches a service even if other services fail', async () => {
  const { EventManager, phone, received } = start();
  phone.remove('MoEngageSdk');
  phone.reject('VurorovInsight', 'capture', new Error('offline'));
  EventManager.triggerGenericClientEvent(event, ['MoEngage', 'Vurorov', 'Relic']);
  await new Promise(setImmediate);
  expect(received('NewRelicAgent')).toHaveLength(1);
});

test('each page that is shown is added to the breadcrumbs, even if it was shown before', () => {
  const { EventManager, received, show } = start();
  // Time 0 counts as absent in `time || now()`, so this event gets 1000, while the 5 below is
  // kept.
  EventManager.triggerClientEvent({ type: 'EARLY' }, 0);
  ['A', 'B', 'A'].forEach(show);
  EventManager.triggerClientEvent({ type: 'LATE' }, 5);

  const [early, late] = received('VurorovInsight').map(({ attributes }) => attributes);
  expect(early).toMatchObject({ ppn: '', ppgid: '', iid: '', breadCrumbs: '', timestamp: 1000 });
  expect(late).toMatchObject({ ppn: 'B', iid: 'A-iid', breadCrumbs: 'A | B | A', timestamp: 5 });
  // Each name is added with a space before it, after ', ' if there is earlier text, hence ' A' and
  // then two spaces before B.
  expect(received('FirebaseCrashlytics').at(-1)?.attributes).toEqual({ breadcrumbs: ' A,  B,  A' });
  expect(received('NewRelicAgent').map(({ name }) => name)).toEqual(['A', 'B', 'A']);
});

test('a tracking record is sent at once under its own name', () => {
  const { EventManager, phone } = start();
  // With BATCH_SIZE 1 the empty buffer fails `0 < 0`, so the record is dispatched directly,
  // without timestamp or userAgent, and its own `os` is replaced.
  EventManager.triggerEvent({ en: 'Clicked_wd_it', ck: 'Clicked', os: 'own' });
  expect(phone.events).toMatchObject([{ service: 'VurorovInsight', name: 'Clicked_wd_it' }]);
  expect(phone.events[0]?.attributes).toEqual({
    en: 'Clicked_wd_it',
    ck: 'Clicked',
    os: 'android',
    apid: expect.any(String),
    ev: 1,
    ppn: '',
    ppgid: '',
    iid: '',
    breadCrumbs: '',
  });
});

test('if the device id is missing, the services that do not need it still learn who the user is', async () => {
  const { EventManager, phone, upcalls } = start();
  const setInitialProperties = jest.fn(async () => undefined);
  upcalls.register('setInitialProperties', setInitialProperties);
  const toldOf = (id: string) =>
    phone.events.filter(({ name }) => name === id).map(({ service }) => service);

  // The device id is awaited before the upcall and FirebaseAnalytics, so its rejection skips both;
  // New Relic and Crashlytics were called before that.
  phone.reject('DeviceModule', 'getDeviceId', new Error('no id'));
  EventManager.setInitialData('first');
  await new Promise(setImmediate);
  expect(toldOf('first')).toEqual(['NewRelicAgent', 'FirebaseCrashlytics']);
  expect(setInitialProperties).not.toHaveBeenCalled();

  phone.answer('DeviceModule', 'getDeviceId', 'device');
  EventManager.setInitialData('second');
  await new Promise(setImmediate);
  expect(setInitialProperties).toHaveBeenCalledWith('second', { deviceId: 'device' });
  expect(toldOf('second')).toContain('FirebaseAnalytics');
});

test('a debug build reports nothing', () => {
  // The mock must be in place before start() loads EventManager, and can be lifted right after,
  // since the loaded modules keep the value they imported.
  jest.doMock('@/platform/settings/buildSettings', () => ({
    ...jest.requireActual('@/platform/settings/buildSettings'),
    isDevMode: true,
  }));
  const { EventManager, phone } = start();
  jest.dontMock('@/platform/settings/buildSettings');
  EventManager.triggerGenericClientEvent(event, ['ALL']);
  EventManager.triggerClientEvent({ type: 'TYPE' });
  EventManager.triggerEvent({ en: 'NAME' });
  EventManager.setInitialData('user');
  expect(phone.events).toEqual([]);
});
