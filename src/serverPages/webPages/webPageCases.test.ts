/*
 * Runs the web page actions against a mocked `push` and a fake navigation object, and checks the
 * route parameters that they open a screen with. `run` calls one case and returns its result,
 * together with the first captured page and the start data parsed from it. Captured pages gather
 * in `mockOpened`. It has to be emptied between two runs in the same test too, because `run` looks
 * only at its first entry.
 */
import type { ActionParams } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import type { ActionInvocation } from '@/serverPages/actions/ActionInvocation';
import { webPageCases } from './webPageCases';

/**
 * Jest moves `jest.mock` above the imports and lets its factory refer to outer variables only if
 * their names start with "mock". `push` reads the variable when it is called, so replacing the
 * array between tests works.
 */
let mockOpened: PageRouteParams[] = [];

jest.mock('@/navigation/navigationService', () => ({
  push: (_route: string, params: PageRouteParams) => void mockOpened.push(params),
}));

beforeEach(() => {
  mockOpened = [];
});

/** Tells the action that its screen is in front again. */
let comeBack: () => void;

function run(type: keyof typeof webPageCases, params?: ActionParams, url?: string) {
  const navigation = {
    addListener: (_event: string, listener: () => void) => {
      comeBack = listener;
      return () => undefined;
    },
  };
  // The cast hides that the view has nothing but `navigation`. A case that reads another field of
  // the view gets `undefined` here.
  const view = { navigation } as unknown as ActionInvocation['view'];
  const result = webPageCases[type]({ action: { type, url, params }, view });
  // If the action has opened nothing, `opened` is `undefined`, and `data` becomes `null` through
  // the text 'null'.
  const [opened] = mockOpened;
  return {
    result,
    url: opened?.url,
    opened,
    data: JSON.parse((opened?.screenParams?.injectedJavascriptData as string) ?? 'null') as unknown,
  };
}

/**
 * The address must already end in "?" or "&", depending on whether it had a query before the mark
 * was added.
 */
const marked = (address: string) => `${address}skip_native_redirect=true`;

// The first two addresses aren't complete, so the website's base URL is put before them. The third
// is used as it is, and as it already has the query `b=1`, the mark follows an "&".
test.each([
  ['/help', marked(`${WEB_ORIGIN}/help?`), true],
  ['', marked(`${WEB_ORIGIN}?`), true],
  ['https://bank.example/a?b=1', marked('https://bank.example/a?b=1&'), false],
])('the web page %j opens at %s and gets the user’s tokens: %p', (url, address, hasTokens) => {
  const requestContext = { url, hideNativeNavbar: true, preventScreenCapture: true };
  const callbackAction = { type: 'REFRESH' };
  const { opened, data } = run('CX__OPEN_WEB_VIEW', { requestContext, callbackAction });
  expect(opened).toMatchObject({
    url: address,
    screenType: 'WebView',
    hideNativeNavbar: true,
    retAction: callbackAction,
    screenParams: { preventScreenCapture: true },
  });
  expect(data).toMatchObject({ requestContext });
  // Only the presence of the key counts, not its value, so the test needs no signed-in user.
  expect(Object.hasOwn(data as object, 'at')).toBe(hasTokens);
});

test('an invalid address opens nothing', () => {
  // The text is no URL by itself, so it is appended to the base URL. There it stands where a port
  // number belongs, which makes the whole address invalid, and the case returns before it opens a
  // page.
  const requestContext = { url: ':not a port' };
  expect(run('CX__OPEN_WEB_VIEW', { requestContext }).opened).toBeUndefined();
});

test('a page gets the user’s data only if its exact address is in the settings', () => {
  const requestContext = { id: 7 };
  const type = 'CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS';
  // The path makes the difference: "/help" gets nothing but the context, although
  // `CX__OPEN_WEB_VIEW` gives the same page the tokens, because that action looks up the origin
  // instead of the full address.
  expect(run(type, { requestContext }, `${WEB_ORIGIN}/help`).data).toEqual({ id: 7 });
  mockOpened = [];
  expect(run(type, { requestContext }, WEB_ORIGIN).data).toMatchObject({ id: 7, at: '' });
});

test('the first message of the bank’s page fills the form, which stays empty if none comes', async () => {
  const type = 'CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN';
  const url = 'https://bank.example/pin';
  const handshakeData = { id: 7 };
  const { result, opened, data } = run(type, { handshakeData }, url);
  expect(opened).toMatchObject({ url, hideNativeNavbar: true });
  expect(data).toEqual(handshakeData);
  opened?.onScreenCloseCallback?.({ formData: { card: '123456', expiry: '08/31' } });
  // A promise settles only once, so neither this second message nor the return to the screen
  // replaces the reply made from the first one.
  opened?.onScreenCloseCallback?.({ formData: { card: '1' } });
  comeBack();
  expect(await result).toBe('initForm###card=123456&expiry=08/31');

  mockOpened = [];
  const unanswered = run(type, undefined, url);
  expect(unanswered.data).toBeNull();
  comeBack();
  expect(await unanswered.result).toBeUndefined();
});
