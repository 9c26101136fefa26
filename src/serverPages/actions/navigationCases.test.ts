/*
 * Checks which navigation operation an action leads to, and with which page parameters. Most tests
 * send the same action through `openPageForView` and then `navigationActionHandler`, because the
 * two resolve modes differently. The navigation service is replaced by functions that only record
 * their calls in `mockOpened`, which is emptied before each test.
 */
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import type { ActionParams } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { setMockedUser } from '@/session/AuthSlice';
import { navigationActionHandler, openPageForView } from './navigationCases';

/**
 * The `mock` prefix is required: Jest moves `jest.mock` above the imports and rejects factories
 * that use other outside variables.
 */
let mockOpened: [operation: string, route: string, params: PageRouteParams][] = [];

jest.mock('@/navigation/navigationService', () => {
  const operations = [
    'push',
    'navigate',
    'resetNavigationStack',
    'replaceNavigationStack',
    'resetAndPersistHomepage',
  ];
  // Looks up `mockOpened` at the time of the call, because `beforeEach` replaces the array instead
  // of emptying it.
  const record = (name: string) => (route: string, params: PageRouteParams) =>
    void mockOpened.push([name, route, params]);
  return Object.fromEntries(operations.map((name) => [name, record(name)]));
});

beforeEach(() => {
  mockOpened = [];
});

// The last two columns follow the order of the calls in the test body. For `clear` in the action
// and `navigate` in the options, the view takes the options' mode, whereas the handler takes
// `clear`, the first match in `operations`.
test.each<[string, ActionParams, ActionRequestParams, forView: string, elsewhere: string]>([
  ['a page opens on top', {}, {}, 'push home', 'push home'],
  [
    'unknown modes and routes count as missing',
    { mode: 'other' },
    { route: 'nowhere' },
    'push home',
    'push home',
  ],
  [
    'the action can set the mode',
    { mode: 'replace' },
    { mode: null },
    'replaceNavigationStack home',
    'replaceNavigationStack home',
  ],
  [
    'a view prefers the caller’s mode, other code the stronger one',
    { mode: 'clear' },
    { mode: 'navigate' },
    'navigate home',
    'resetNavigationStack home',
  ],
  [
    'outside of views, the caller’s `params` can ask for home below the page',
    {},
    { params: { mode: 'persist_homepage' } },
    'push home',
    'resetAndPersistHomepage home',
  ],
  [
    'they can’t set another mode, but the caller can set the route',
    {},
    { params: { mode: 'clear' }, route: 'mpin' },
    'push mpin',
    'push mpin',
  ],
])('%s', async (_, params, options, ...expected) => {
  const action = { type: 'NAVIGATION', url: '/a', params };
  await openPageForView(action, options);
  await navigationActionHandler(action, options);
  expect(mockOpened.map(([operation, route]) => `${operation} ${route}`)).toEqual(expected);
});

test('the page gets its parameters from the action and from the options of the caller', async () => {
  const requestContext = { id: 7, hideNativeNavbar: true };
  const params = { refresh: true, errorScreenType: 'EXIT_APP', requestContext, mode: 'clear' };
  const action = { type: 'NAVIGATION', url: '/a', screenType: 'BottomSheet', params };
  const options: ActionRequestParams = {
    errorScreenType: null,
    refreshPage: 'HARD_REFRESH',
    mPinPageType: 'SetMPINPage',
    navigationAnimation: 'ANIMATE_FADE_IN',
  };
  await openPageForView(action, options);
  await navigationActionHandler(action, options);
  // `refresh` wins over `HARD_REFRESH`, the null `errorScreenType` falls back to the action's, and
  // mode `clear` adds `closeCamera`. Parameters that are undefined needn't be listed, since
  // `toEqual` ignores them. Only the view's call keeps `navigationAnimation`.
  const expected = {
    url: '/a',
    screenType: 'BottomSheet',
    hideNativeNavbar: true,
    MPINPageType: 'SetMPINPage',
    errorScreenType: 'EXIT_APP',
    requestParams: params,
    requestContext,
    refreshPage: 'SOFT_REFRESH',
    closeCamera: true,
  };
  expect(mockOpened.map(([, , pageParams]) => pageParams)).toEqual([
    { ...expected, navigationAnimation: 'ANIMATE_FADE_IN' },
    expected,
  ]);
});

test.each([
  [{ resetMockedUser: true }, null],
  [{}, true],
])(
  'for a mocked user who opens the login page with %j, isMockedUser is then %j',
  async (params, isMockedUser) => {
    store.dispatch(setMockedUser(true));
    await keyValueStore.set('any', 'text');
    await openPageForView({ type: 'NAVIGATION', url: '/login', params });
    expect(store.getState().Auth.isMockedUser).toBe(isMockedUser);
    // Expects null after the reset, as the storage was cleared, and otherwise the stored text.
    expect(await keyValueStore.get('any')).toBe(isMockedUser && 'text');
    // The page opens in both cases, after any reset.
    expect(mockOpened).toHaveLength(1);
  },
);

test('an address of the type "openUrlExternal" opens outside of the app', async () => {
  const url = 'https://elsewhere.example';
  await navigationActionHandler({ type: 'NAVIGATION', url, screenType: 'openUrlExternal' });
  expect(phone.calls('SystemLauncher')).toMatchObject([{ call: 'openUrl', args: [url] }]);
  expect(mockOpened).toEqual([]);
});
