import type { BottomTabConfig } from '@/platform/remoteConfig/defaults/appSettings';
import {
  getBottomTabConfig,
  getBottomTabInitialUrls,
  updateBottomTabConfig,
} from './bottomTabConfig';

const tab = (name: string) => ({ name, icon: 'Gift', initialUrl: `/${name}` });

test.each<unknown>([
  null,
  {},
  { initialRouteName: 'UPI' },
  { items: 'UPI' },
  { items: [] },
  { items: [null] },
  { items: [{ name: 'UPI' }] },
  { items: [tab('')] },
  { items: [{ ...tab('UPI'), initialUrl: '' }] },
  { items: [{ ...tab('UPI'), params: { url: 5 } }] },
  { items: [tab('UPI'), tab('UPI')] },
  { initialRouteName: 'card', items: [tab('UPI')] },
  { initialRouteName: 'UPI', items: [{ ...tab('UPI'), performMockAndPlatformCheck: true }] },
])('the configuration %j is refused and leaves the tabs as they are', (config) => {
  const before = [getBottomTabConfig(), getBottomTabInitialUrls()];
  expect(() => updateBottomTabConfig(config as BottomTabConfig)).toThrow(TypeError);
  expect([getBottomTabConfig(), getBottomTabInitialUrls()]).toEqual(before);
});

test('a new configuration replaces the tabs and their order', () => {
  const tabsAtStart = [...getBottomTabInitialUrls().keys()];
  expect(tabsAtStart).toEqual(['UPI', 'card', 'FD', 'history', 'rewards']);
  const config = { initialRouteName: 'b', items: [tab('b'), tab('a')] };
  updateBottomTabConfig(config);
  expect(getBottomTabConfig()).toBe(config);
  expect([...getBottomTabInitialUrls()]).toEqual([
    ['b', '/b'],
    ['a', '/a'],
  ]);
});
