/*
 * Checks how a page address and its parameters become the name, key and parameters of a route.
 * Calls go through `opened`, which fixes the requested route to 'home', except in the last test,
 * which needs another setting. The tab addresses come from the app's own tab configuration, so a
 * change there can change the expected names.
 */
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { getBottomTabInitialUrls } from './bottomTabConfig';
import { getNameAndScreen } from './routeDescriptor';

const setting = { tabUrls: getBottomTabInitialUrls(), isInAppNotification: false };
const opened = (url: string, params: Partial<PageRouteParams> = {}, withoutKey = false) =>
  getNameAndScreen('home', { url, ...params }, setting, withoutKey);

const webPage = { screenType: 'WebView' };

test.each([
  ['/homepage?x=1', {}, 'bottomTab', '/homepage'],
  ['https://kavora.example/cards/home', {}, 'bottomTab', '/cards/home'],
  ['https://a.example/homepage?x=1', webPage, 'home', 'https://a.example/homepage'],
  ['https://a.example/txn/amt#x', webPage, 'home', 'https://a.example/txn/amt'],
  ['/txn/amt?to=a', webPage, 'AmountInput', '/txn/amt'],
  ['/txn/amt/v3', { screenType: 'AmountInputV2' }, 'AmountInputV2', '/txn/amt/v3'],
  ['/client/filter', {}, 'FilterBottomSheet', '/client/filter'],
  ['/client/filter?x=1', {}, 'home', '/client/filter'],
  ['/login', {}, 'home', '/login'],
  ['', {}, 'home', undefined],
])('the address “%s” with %j opens the route %s with the key %s', (url, params, name, key) => {
  expect(opened(url, params)).toMatchObject({ name, key });
});

test('a tab gets the page’s parameters in a record of its own, and no key if none is wanted', () => {
  // '/homepage' is among the paths that open with a fade, so the requested ANIMATE_TO_DOWN gives
  // way.
  expect(opened('/homepage', { navigationAnimation: 'ANIMATE_TO_DOWN' }, true)).toEqual({
    name: 'bottomTab',
    key: undefined,
    params: {
      screen: 'UPI',
      params: {
        url: '/homepage',
        screenType: undefined,
        isInAppNotification: undefined,
        navigationAnimation: 'ANIMATE_FADE_IN',
      },
    },
  });
});

test('a page from an in-app notification marks the pages that it opens as well', () => {
  const fromNotification = { ...setting, isInAppNotification: true };
  expect(getNameAndScreen('home', { url: '/a' }, fromNotification).params).toMatchObject({
    isInAppNotification: true,
  });
});
