import { loadAs } from '@/testing/phoneVariants';

/**
 * The phone's user defaults. Like on a phone, booleans are returned as numbers, and undefined
 * values are ignored.
 */
const held = new Map<string, unknown>();
const manager = {
  getConstants: () => ({
    settings: Object.fromEntries(
      [...held].map(([key, value]) => [key, typeof value === 'boolean' ? +value : value]),
    ),
  }),
  setValues: (values: object) =>
    Object.entries(values).forEach(([key, value]) => value === undefined || held.set(key, value)),
  deleteValues: (keys: string[]) => keys.forEach((key) => held.delete(key)),
};

/** Loads the module as after a restart of the app. */
const start = () =>
  loadAs('ios', () => {
    const { NativeModules } = require('react-native') as typeof import('react-native');
    Object.assign(NativeModules, { SettingsManager: manager });
    // By default, tests load React Native's files for Android.
    const settings = 'react-native/Libraries/Settings/Settings';
    jest.doMock(settings, () => jest.requireActual(`${settings}.ios`));
    return (require('./userDefaults') as typeof import('./userDefaults')).userDefaultsModule;
  });

test('user defaults can be read in the same run and after a restart, until they are removed', async () => {
  const first = start();
  await first.setBool(true, 'yes');
  await first.setBool(false, 'no');
  await first.setString('17', 'time');
  for (const module of [first, start()]) {
    const flags = await Promise.all(['yes', 'no', 'time', 'other'].map(module.getBool));
    expect(flags).toEqual([true, false, null, null]);
    expect([await module.getString('time'), await module.getString('other')]).toEqual(['17', null]);
  }
  await first.removeValue('time');
  for (const module of [first, start()]) {
    expect(await module.getString('time')).toBeNull();
  }
});
