/*
 * Runs the endpoints of the API client in the app's real store against a server that gives
 * scripted answers. A test sets the answers with `script`, starts calls through `page`, `action`
 * or `userState`, and then checks the outcome, the requests that arrived, the state left in the
 * store and the pages opened. Since the tests share one store, `beforeEach` restores the session,
 * the connection and the messages. The time-out rules are checked as plain functions, and the last
 * two tests render the hooks with a `fetch` of their own.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { push, resetNavigationStack } from '@/navigation/navigationService';
import { redirectToLoginPage } from '@/navigation/redirectToLoginPage';
import { Routes } from '@/navigation/Routes';
import type { AppEntryRequestContext, Session } from '@/network/wire/session';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { DefaultNetworkTimeoutConfig as builtIn } from '@/platform/remoteConfig/defaults/networkSettings';
import { remoteValue, updateConfigStore } from '@/platform/remoteConfig/RemoteConfigSlice';
import {
  dismissSnack,
  removeActionTimeoutOrErrorState,
  setPageTimeoutOrErrorState,
} from '@/platform/ui/UiContextSlice';
import { upcalls } from '@/platform/upcalls/upcalls';
import { setMockedUser } from '@/session/AuthSlice';
import { signedOutSession, updateSession, userSignedOut } from '@/session/session';
import { retrieveSession } from '@/session/sessionStorage';
import { serveScripts, type ScriptedAnswer } from '@/testing/testServers';
import { Aapi, endWithoutAnswer, useApiCallMutation, useLazyFetchPageQuery } from './Aapi';
import { apiCallTimeout } from './apiCall';
import { pageFetchTimeout } from './fetchPage';
import { userStateTimeout } from './getUserState';

jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));
// Only these two functions are replaced, so a test can read from their recorded calls which page
// was opened. `redirectToLoginPage` stays real and shows up as a call of `resetNavigationStack`.
jest.mock('@/navigation/navigationService', () => ({
  ...jest.requireActual<object>('@/navigation/navigationService'),
  push: jest.fn(),
  resetNavigationStack: jest.fn(),
}));

const server = serveScripts();

const signedIn: Session = { isLoggedIn: true, at: 'access', rt: 'refresh' };

beforeEach(async () => {
  await phone.reset();
  jest.clearAllMocks();
  // Some tests end or replace the session, so the whole of it is put back. The lines after it do
  // the same for the connection, a kept action and the message on the screen, which would
  // otherwise reach the next test through the shared store.
  await store.dispatch(updateSession(signedIn));
  store.dispatch(updateInternetConnection(true));
  store.dispatch(removeActionTimeoutOrErrorState());
  store.dispatch(dismissSnack());
});

/** Sets the server's next answers. The time-outs are short only if one of them never comes. */
function script(answers: ScriptedAnswer[]): void {
  server.script(answers);
  // A hanging answer costs the test the full time-out for each attempt, so one second is used
  // there. The 15 seconds elsewhere keep a slow answer from ending in a time-out that the case
  // doesn't expect.
  const PAGE_FETCH_TIMEOUT = answers.some(({ hang }) => hang) ? 1000 : 15_000;
  // One retry means two attempts at most. That is why a case whose connection breaks on both
  // expects `sent: 2`.
  const settings = {
    networkRetryValue: { retryCount: 1 },
    API_TIMEOUT_BASE_CONFIGS: {
      PAGE_FETCH_TIMEOUT,
      API_CALL_TIMEOUT: PAGE_FETCH_TIMEOUT,
      USER_STATE_TIMEOUT: PAGE_FETCH_TIMEOUT,
    },
  };
  const network_timeout_config = remoteValue(JSON.stringify(settings));
  // The new settings take the place of the whole config store, so a value that a test needs
  // besides them, such as `enable_trace_routing`, must be set after `script`.
  store.dispatch(updateConfigStore({ network_timeout_config }));
}

const { fetchPage, apiCall, getUserState, hasStateChanged, getBlobData } = Aapi.endpoints;

/**
 * With `track: false`, Redux Toolkit keeps no entry for the call in the store. The tests read its
 * outcome from the returned promise instead.
 */
const page = (pageUri = '/page', more = {}) =>
  store.dispatch(fetchPage.initiate({ payload: { pageUri }, ...more }, { track: false }));
const action = (type = 'ANY', more = {}) =>
  store.dispatch(
    apiCall.initiate({ payload: { actionRequestContext: { type } }, ...more }, { track: false }),
  );
const userState = (appEntryRequestContext?: AppEntryRequestContext) =>
  store.dispatch(getUserState.initiate({ appEntryRequestContext }, { track: false }));

const networkFailure = { status: 'FETCH_ERROR', error: 'TypeError: Network request failed' };
/**
 * A time-out aborts the request, so the error carries the name of the abort and is told from a
 * broken connection by its status.
 */
const timeout = { status: 'TIMEOUT_ERROR', error: 'AbortError: Aborted', name: 'AbortError' };
/**
 * A refusal by the server has the same status as a network failure. Only the text differs: it
 * holds the body of the answer as JSON, or '{}' if there was none.
 */
const refused = (error: string) => ({ status: 'FETCH_ERROR', error });
const ok = { body: { RESPONSE: 'fine' } };
const answered = { data: ok.body };

/**
 * Where a case has one answer but `sent: 2`, both attempts meet that same answer. The redirect is
 * such a case: each attempt fails at the 307, and the address in `location` is not asked. In the
 * case of the refused session, the body loses its SESSION part before it becomes the error text,
 * so no token ends up in an error.
 */
const callCases: {
  title: string;
  call: () => Promise<unknown>;
  answers: ScriptedAnswer[];
  /** How many requests reach the server. */
  sent: number;
  outcome: object;
  /** Whether the login page replaces all others. */
  login?: boolean;
}[] = [
  {
    title: 'a successful answer reaches the caller',
    call: page,
    answers: [ok],
    sent: 1,
    outcome: answered,
  },
  {
    title: 'a call is repeated after its access token was refused as expired',
    call: page,
    answers: [{ status: 206 }, ok],
    sent: 2,
    outcome: answered,
  },
  {
    title: 'a call fails if its access token still counts as expired after the refresh',
    call: page,
    answers: [{ status: 206 }],
    sent: 2,
    outcome: { error: refused('{}') },
  },
  {
    title: 'a session that the server refuses ends at the login page',
    call: page,
    answers: [{ status: 401, body: { message: 'no', SESSION: { at: 'secret' } } }],
    sent: 1,
    outcome: { error: refused('{"message":"no"}') },
    login: true,
  },
  ...[429, 433].map((status) => ({
    title: `the status ${status} fails a call without a retry`,
    // The text 'busy' is no JSON object and doesn't reach the caller: the error holds '{}', as it
    // does for an answer without a body.
    call: () => action(),
    answers: [{ status, body: 'busy' }],
    sent: 1,
    outcome: { error: refused('{}') },
  })),
  {
    title: 'a call is repeated after the connection broke',
    call: page,
    answers: [{ drop: 'answer' }, ok],
    sent: 2,
    outcome: answered,
  },
  {
    title: 'a call is repeated after the connection broke in the middle of the answer',
    call: page,
    answers: [{ drop: 'body', ...ok }, ok],
    sent: 2,
    outcome: answered,
  },
  {
    title: 'a call fails if the connection also breaks on the last attempt',
    call: () => action('SEND_MONEY_SUBMIT'),
    answers: [{ drop: 'answer' }],
    sent: 2,
    outcome: { error: networkFailure },
  },
  {
    title: 'a call is repeated after a time-out',
    call: page,
    answers: [{ hang: true }, ok],
    sent: 2,
    outcome: answered,
  },
  {
    title: 'a payment is not repeated after a time-out',
    // The same action is sent twice in the case of the broken connection above. After a time-out
    // it must stay at one request, because the server may still be carrying out the payment.
    call: () => action('SEND_MONEY_SUBMIT'),
    answers: [{ hang: true }],
    sent: 1,
    outcome: { error: timeout },
  },
  {
    title: 'a redirect is not followed, because the tokens would go with it',
    call: page,
    answers: [{ status: 307, headers: { location: '/elsewhere' } }],
    sent: 2,
    outcome: { error: networkFailure },
  },
  {
    title: 'an answer that is not valid JSON fails the call',
    call: page,
    answers: [{ headers: { 'content-type': 'text/plain' }, body: '<html>' }],
    sent: 1,
    outcome: { error: { status: 'PARSING_ERROR', error: expect.stringContaining('SyntaxError') } },
  },
  {
    title: 'an encrypted answer reaches the caller as text',
    // 'AAAA' is not valid JSON. If this answer were parsed, the call would fail as it does with
    // '<html>' in the case before.
    call: () => action(),
    answers: [{ headers: { 'content-type': 'text/plain;charset=utf-8' }, body: 'AAAA' }],
    sent: 1,
    outcome: { data: 'AAAA' },
  },
  {
    title: 'a file reaches the caller as bytes',
    // The body has four ASCII letters, so four bytes are expected. Comparing the length shows that
    // the caller gets a buffer and not a string.
    call: () => store.dispatch(getBlobData.initiate({ url: 'file' }, { track: false })),
    answers: [{ headers: { 'content-type': 'application/octet-stream' }, body: 'AAAA' }],
    sent: 1,
    outcome: { data: expect.objectContaining({ byteLength: 4 }) },
  },
];

test.each(callCases)('$title', async ({ call, answers, sent, outcome, login }) => {
  script(answers);
  expect(await call()).toEqual(outcome);
  expect(server.requests).toHaveLength(sent);
  // All attempts of one call carry the same request id, also the one after a token refresh. By
  // this id a backend can tell a repeat from a new call.
  expect(new Set(server.requests.map(({ headers }) => headers['x-request-id'])).size).toBe(1);
  expect(jest.mocked(resetNavigationStack).mock.calls.map(([, { url }]) => url)).toEqual(
    login ? ['/login'] : [],
  );
});

test('without a network, nothing is sent and the call fails after its retries', async () => {
  script([ok]);
  store.dispatch(updateInternetConnection(false));
  // An empty config store brings back the built-in settings in place of the single retry that
  // `script` has just set. They allow five retries.
  store.dispatch(updateConfigStore({}));
  expect(await page()).toEqual({ error: refused('NO_INTERNET') });
  expect(server.requests).toHaveLength(0);
  // Each failed attempt is reported, six in all: five that are followed by another attempt, and
  // the last one, after which the call gives up.
  const retries = phone.events.filter(({ name }) => name === 'NETWORK_RETRY');
  expect(retries.map(({ attributes }) => attributes.retryTriggered)).toEqual([
    ...Array<boolean>(5).fill(true),
    false,
  ]);
});

test('a failed call starts a trace route only if the remote settings enable it', async () => {
  // The first page meets the 500 and the second one the broken connection, so both kinds of
  // failure are shown to start nothing while the setting is missing.
  script([{ status: 500 }, { drop: 'answer' }]);
  await page();
  await page();
  expect(phone.calls('TraceRouteModule')).toHaveLength(0);
  store.dispatch(updateConfigStore({ enable_trace_routing: remoteValue('true') }));
  // Without a connection, the third page fails on the phone itself and needs no further answer
  // from the server.
  store.dispatch(updateInternetConnection(false));
  await page();
  expect(phone.calls('TraceRouteModule')).toHaveLength(1);
});

test('a session without a refresh token ends at the login page', async () => {
  script([{ status: 206 }]);
  // The 206 asks for a repeat with the refresh token. As there is none, the call ends after one
  // request, and the error text comes from the client and not from the server.
  await store.dispatch(updateSession({ ...signedIn, rt: undefined }));
  expect(await page()).toEqual({ error: refused('Please login to continue') });
  expect(server.requests).toHaveLength(1);
  expect(resetNavigationStack).toHaveBeenCalledTimes(1);
});

test.each<[string, ScriptedAnswer[], Session]>([
  ['another user has signed in', [{ status: 206 }, ok], { accountId: 'b', at: 'b', rt: 'of b' }],
  ['another user has signed in', [{ status: 401 }], { accountId: 'b', at: 'b', rt: 'of b' }],
  ['the tokens have been replaced', [{ status: 401 }], { at: 'fresh', rt: 'refresh' }],
])('a late refusal does not end the session if %s meanwhile', async (_, answers, next) => {
  // The server holds its answer until this promise is resolved. That leaves time to replace the
  // session after the request has been sent, but before its refusal arrives.
  const later = Promise.withResolvers<void>();
  script(answers.map((answer) => ({ ...answer, after: later.promise })));
  const late = page();
  await waitFor(() => expect(server.requests).toHaveLength(1));
  await store.dispatch(updateSession({ ...signedIn, ...next }));
  later.resolve();
  expect(await late).toHaveProperty('error');
  // In the first case a good answer is ready for a second request. The call must still not be
  // repeated, since it would then run with the tokens of the other user.
  expect(server.requests).toHaveLength(1);
  expect(store.getState().Auth.SESSION).toEqual({ ...signedIn, ...next });
  expect(resetNavigationStack).not.toHaveBeenCalled();
});

test('a link opens an error screen if its call was refused because of tokens that were replaced since', async () => {
  const later = Promise.withResolvers<void>();
  script([{ status: 401, after: later.promise }]);
  // `link` is declared further down. That works because the body of a test runs only after the
  // whole file has been evaluated; in a `test.each` table above the declaration it would throw.
  const launch = userState(link);
  await waitFor(() => expect(server.requests).toHaveLength(1));
  await store.dispatch(updateSession({ ...signedIn, at: 'fresh' }));
  later.resolve();
  await launch;
  const errorScreenType = 'SOMETHING_WENT_WRONG_USER_STATE';
  // Tokens that were replaced meanwhile don't lead to the login page, so the user who opened the
  // link would see nothing happen without this screen.
  await waitFor(() =>
    expect(push).toHaveBeenCalledWith(
      Routes.ErrorScreen,
      expect.objectContaining({ errorScreenType }),
    ),
  );
});

test('refused tokens and the mocked user are deleted before the login page opens', async () => {
  script([{ status: 401 }]);
  store.dispatch(setMockedUser(true));
  // Stands in for the login page, which is fetched at the moment it opens. If the tokens were
  // deleted only afterwards, this second request would still carry them, and the headers checked
  // below would show it.
  jest.mocked(resetNavigationStack).mockImplementationOnce(() => void page('/login'));
  await page();
  await waitFor(() => expect(server.requests).toHaveLength(2));
  const { headers } = server.requests[1] ?? {};
  expect(headers).not.toHaveProperty('at');
  expect(headers).not.toHaveProperty('x-mocked-user');
  expect(await retrieveSession()).toMatchObject({ isLoggedIn: false });
});

test('the address of the login page names the page to return to', () => {
  redirectToLoginPage('test', '/txn/history_v3?a=b');
  const [, params] = jest.mocked(resetNavigationStack).mock.lastCall ?? [];
  // The return address is encoded as a whole, so its own query stays part of `ret`. Unencoded, an
  // ampersand in it would start another parameter of the login page.
  expect(params?.url).toBe('/login?ret=%2Ftxn%2Fhistory_v3%3Fa%3Db');
});

test('a repeated call has the headers of the first attempt and the refresh token', async () => {
  script([{ status: 206 }, ok]);
  // The letter after `name=` lies outside what a header value may contain, so the page address is
  // sent percent-encoded: U+0905 becomes the three UTF-8 bytes E0 A4 85. The caller's own content
  // type must win over the default.
  await page('/upi/payee?name=\u0905', { customHeaders: { 'content-type': 'text/own' } });
  const [first, repeat] = server.requests;
  expect(first?.headers).toMatchObject({
    at: 'access',
    'content-type': 'text/own',
    'x-nr-page-uri': '/upi/payee?name=%E0%A4%85',
    'x-merchant-id': 'kavora',
    'x-request-encrypted': 'false',
  });
  expect(first?.headers).not.toHaveProperty('rt');
  // The refresh token is the only difference between the two requests. The first attempt must go
  // without it, so that it is sent only when the server has asked for it with the 206.
  expect(repeat?.headers).toEqual({ ...first?.headers, rt: 'refresh' });
});

test.each([
  [
    'still counts if the server has ended the session',
    () => store.dispatch(updateSession(signedOutSession)),
    1,
  ],
  ['is ignored if its user has signed out', async () => store.dispatch(userSignedOut()), 0],
])('a late wallet update %s', async (_, endSession, updates) => {
  const update = jest.fn();
  upcalls.register('updateCLAndSendBalanceFromHeader', update);
  const { promise: after, resolve: answer } = Promise.withResolvers<void>();
  // The `arpc` header carries the wallet update. Its answer is held back until the session has
  // ended, in one of the two ways from the table.
  script([{ ...ok, headers: { arpc: 'late' }, after }]);
  const call = action();
  await waitFor(() => expect(server.requests).toHaveLength(1));
  await endSession();
  answer();
  await call;
  // Both ways leave the user signed out, so the session alone can't decide this. What counts is
  // whether the user has chosen to leave.
  expect(update).toHaveBeenCalledTimes(updates);
});

test('each attempt of an encrypted call has its encryption headers, and other calls do not', async () => {
  script([{ drop: 'answer' }, ok]);
  const customHeaders = { 'x-encrypted-password': 'wrapped' };
  const encrypted = { payload: 'AAAA', customHeaders };
  const call = store.dispatch(apiCall.initiate(encrypted, { track: false }));
  expect(await call).toEqual(answered);
  await page();
  // Body and key header belong together, so the repeat must have both unchanged. The third request
  // has the text 'false' in that header, which shows that the key of the earlier call was not
  // carried over.
  expect(
    server.requests.map(({ body, headers }) => [body, headers['x-encrypted-password']]),
  ).toEqual([
    ['AAAA', 'wrapped'],
    ['AAAA', 'wrapped'],
    ['{"pageUri":"/page"}', 'false'],
  ]);
});

test.each([
  ['status/1', '/status/1?try=2'],
  ['/status?id=1', '/status?id=1&try=2'],
  ['https://elsewhere.example/status', '/https://elsewhere.example/status?try=2'],
  ['//elsewhere.example', '/elsewhere.example?try=2'],
])('the path %s from the server cannot send a call to another host', async (url, asked) => {
  script([ok]);
  // `none` is left out of the query because it is undefined. `try` is added with a question mark,
  // or with an ampersand if the path already has a query, as in '/status?id=1&try=2'.
  const call = { url, method: 'POST', params: { try: 2, none: undefined }, payload: { a: 1 } };
  await store.dispatch(hasStateChanged.initiate(call, { track: false }));
  // An address with a host arrives here as a mere path behind the API's own origin. The leading
  // slashes shrink to one, as '//elsewhere.example' would otherwise name a host.
  expect(server.requests).toMatchObject([{ url: asked, method: 'POST', body: '{"a":1}' }]);
});

/**
 * The tables below are evaluated while the file loads, so these answers have to be declared above
 * them.
 */
const hang = [{ hang: true }];
const drop = [{ drop: 'answer' as const }];

test.each([
  [
    'shows a message after a time-out',
    {},
    hang,
    { snackbar: { message: 'Low Connectivity, Try Again !' } },
  ],
  [
    'shows no message after a time-out if its caller does that',
    { suppressTimeoutError: true },
    hang,
    {},
  ],
  ['is not kept after a network failure', {}, drop, {}],
  [
    'is kept after a network failure if the user may send it again',
    { canStoreActionForRetrigger: true },
    drop,
    { actionErrorOrTimeoutState: { action: { canStoreActionForRetrigger: true } } },
  ],
])('an action %s', async (_, options, answers, left) => {
  script(answers);
  await action('ANY', options);
  const { snackbar, actionErrorOrTimeoutState } = store.getState().UiContext;
  expect({ snackbar, actionErrorOrTimeoutState }).toMatchObject(left);
  // `toMatchObject` accepts extra values, and an expected `{}` would match anything. The count
  // makes sure that nothing else was left behind.
  expect([snackbar, actionErrorOrTimeoutState].filter(Boolean)).toHaveLength(
    Object.keys(left).length,
  );
  // A successful repeat by the user must remove the kept action, or it would be offered again.
  script([ok]);
  await action('ANY', { clientRetriggeredAction: true });
  expect(store.getState().UiContext.actionErrorOrTimeoutState).toBeUndefined();
});

test('an action of a user who has left is not kept for the next one', async () => {
  script(drop);
  const late = action('ANY', { canStoreActionForRetrigger: true });
  await waitFor(() => expect(server.requests).toHaveLength(1));
  // The sign-out falls into the time when the call is under way. The failure that follows would
  // keep the action, as the case above shows, but it now belongs to a user who has gone.
  store.dispatch(userSignedOut());
  await late;
  expect(store.getState().UiContext.actionErrorOrTimeoutState).toBeUndefined();
});

test('a page that timed out gets more time until it has been fetched', async () => {
  const failedPage = () => store.getState().UiContext.pageErrorOrTimeoutState;
  // The factor starts at 0. A time-out of '/another' leaves it there, since the state belongs to
  // '/page'; a time-out of '/page' raises it to 1. Afterwards only a success that has both the
  // same address and `clientRefetchPage` removes the state: '/page' without the option and
  // '/another' with it leave it in place.
  store.dispatch(setPageTimeoutOrErrorState({ url: '/page', exponentialBackoffFactor: 0 }));
  script(hang);
  await page('/another', { clientRefetchPage: true });
  expect(failedPage()?.exponentialBackoffFactor).toBe(0);
  await page('/page', { clientRefetchPage: true });
  expect(failedPage()?.exponentialBackoffFactor).toBe(1);
  script([ok]);
  await page('/page');
  await page('/another', { clientRefetchPage: true });
  expect(failedPage()).toBeDefined();
  await page('/page', { clientRefetchPage: true });
  expect(failedPage()).toBeUndefined();
});

const link = { appEntryRequestType: 'DEEPLINK', entryRequestURL: '/from/link' } as const;
const referral = { ...link, appEntryRequestType: 'BRANCH_DEEPLINK_NO_LPA' } as const;
const lowConnectivity = 'LOW_CONNECTIVITY_USER_STATE';
const wentWrong = 'SOMETHING_WENT_WRONG_USER_STATE';

test.each([
  [
    'an active user sees no error after a plain launch',
    { isUPISessionActive: true },
    undefined,
    [{ status: 500 }],
    [],
  ],
  [
    'an active user sees an error after opening a link',
    { isUPISessionActive: true },
    link,
    [{ status: 500 }],
    [wentWrong],
  ],
  ['a user without a UPI session sees an error', {}, undefined, hang, [lowConnectivity]],
  [
    'a user who is not signed in gets the login page',
    { isLoggedIn: false },
    link,
    [{ status: 500 }],
    ['/login'],
  ],
  ['a user whose session is refused gets the login page', {}, link, [{ status: 401 }], ['/login']],
  ['a referral shows no error', { isUPISessionActive: true }, referral, [{ status: 500 }], []],
  [
    'a referral shows no error to a user who is not signed in',
    { isLoggedIn: false },
    referral,
    [{ status: 500 }],
    [],
  ],
])('if the user state cannot be fetched, %s', async (_, session, entry, answers, opened) => {
  script(answers);
  await store.dispatch(updateSession({ ...signedIn, ...session }));
  expect(await userState(entry)).toHaveProperty('error');
  // Lets the work that follows the failed call finish first. Some cases expect that no page opens,
  // and a check made too early would pass for them in any case.
  await new Promise(setImmediate);
  // Login addresses are listed before error screens, whatever the order of the calls. No case
  // expects both.
  expect([
    ...jest.mocked(resetNavigationStack).mock.calls.map(([, { url }]) => url),
    ...jest.mocked(push).mock.calls.map(([, { errorScreenType }]) => errorScreenType),
  ]).toEqual(opened);
  const reports = phone.events.filter(({ type }) => type === 'NETWORK_CALL_EVENT');
  // `toMatchObject` compares the length of arrays, so there must be exactly one report. A launch
  // without an entry context is reported as 'NORMAL_LAUNCH'.
  expect(reports).toMatchObject([
    {
      attributes: {
        subType: 'USER_STATE',
        appEntryType: entry?.appEntryRequestType ?? 'NORMAL_LAUNCH',
      },
    },
  ]);
});

const withoutTimeouts = { ...builtIn, enableTimeouts: false };

// The factor is an exponent of two: 15,000 ms times 2 to the power of 3 gives 120,000, and a
// factor of 0 changes nothing. '/homepage' is exempt only as an exact address, so with '?tab=1' it
// has the usual time-out again.
test.each([
  ['/page', {}, 15_000],
  ['/page', { exponentialBackoffFactor: 0 }, 15_000],
  ['/page', { exponentialBackoffFactor: 3 }, 120_000],
  ['/page', { noTimeout: true }, undefined],
  ['/homepage', {}, undefined],
  ['/homepage?tab=1', {}, 15_000],
])('the page %s with the options %j has the time-out %p', (pageUri, options, timeout) => {
  const args = { payload: { pageUri }, ...options };
  expect(pageFetchTimeout(args, builtIn)).toBe(timeout);
  // The general switch goes before the options and the address: with it off, no row has a
  // time-out.
  expect(pageFetchTimeout(args, withoutTimeouts)).toBeUndefined();
});

test.each([
  ['ANY', {}, 15_000],
  ['ANY', { noTimeout: true }, undefined],
  ['KVUPI__SEND_MONEY', {}, undefined],
])('the action %s with the options %j has the time-out %p', (type, options, timeout) => {
  const args = { payload: { actionRequestContext: { type } }, ...options };
  expect(apiCallTimeout(args, builtIn)).toBe(timeout);
  expect(apiCallTimeout(args, withoutTimeouts)).toBeUndefined();
});

test('encrypted actions and the user-state call have a time-out too', () => {
  // An encrypted payload is a string, so its action type can't be read. Even the name of an exempt
  // action, given as the payload, therefore gets the usual time-out.
  expect(apiCallTimeout({ payload: 'KVUPI__SEND_MONEY' }, builtIn)).toBe(15_000);
  expect([userStateTimeout(builtIn), userStateTimeout(withoutTimeouts)]).toEqual([
    15_000,
    undefined,
  ]);
});

const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
/**
 * The ids of the calls that the store still keeps. Unlike the helpers above, the hooks do track
 * their calls.
 */
const keptCalls = () => Object.keys(store.getState().aapi.mutations);

test('a view shows only its latest call, and the store keeps only the answer to that call', async () => {
  // Maps the body of each request to the function that answers it, so the test can answer the
  // calls in any order.
  const answers = new Map<string, () => void>();
  globalThis.fetch = (_, init) =>
    new Promise((resolve) => {
      const body = init?.body as string;
      answers.set(body, () => resolve(new Response(`{"RESPONSE":${body}}`)));
    });
  const { result, unmount } = await renderHook(() => useLazyFetchPageQuery(), { wrapper });
  // The promise is wrapped in an object because `act` waits for a promise that its callback
  // returns. The call can't finish before the test answers it, so `act` would never return.
  const open = (pageUri: string) =>
    act(() => ({ made: result.current[0]({ payload: { pageUri }, noTimeout: true }) }));
  const first = await open('/first');
  const second = await open('/second');
  expect(result.current[1]).toMatchObject({ isLoading: true, status: 'pending' });
  await waitFor(() => expect(answers.size).toBe(2));

  // The later call is answered first. When the answer to '/first' then arrives, the view must go
  // on showing '/second', and so both rounds expect the same result.
  for (const { made } of [second, first]) {
    await act(async () => {
      answers.get(JSON.stringify(made.arg.originalArgs.payload))?.();
      await made;
    });
    expect(result.current[1]).toMatchObject({
      data: { RESPONSE: { pageUri: '/second' } },
      originalArgs: { payload: { pageUri: '/second' } },
      isSuccess: true,
    });
  }
  // `toBe` asks for the same object, so the caller's promise and the view share one answer.
  expect(result.current[1].data).toBe((await second.made).data);
  expect(keptCalls()).toEqual([second.made.requestId]);
  // With the view gone, nothing needs the last answer, and its entry must leave the store as well.
  await unmount();
  expect(keptCalls()).toEqual([]);
});

test('a view stops loading without data if its answer is held back', async () => {
  // No answer ever comes, so only the action dispatched below can end the loading.
  globalThis.fetch = () => new Promise(() => undefined);
  const { result } = await renderHook(() => useApiCallMutation(), { wrapper });
  const payload = { actionRequestContext: { type: 'ANY' } };
  const call = await act(() => ({ started: result.current[0]({ payload, noTimeout: true }) }));
  await waitFor(() => expect(result.current[1].isLoading).toBe(true));

  await act(async () => store.dispatch(endWithoutAnswer(call.started)));
  // The view is back to neither success nor failure, so it shows no error for an answer that was
  // held back on purpose.
  expect(result.current[1]).toMatchObject({ isLoading: false, isSuccess: false, isError: false });
  // The request itself is still open, as ending the loading doesn't settle it. Aborting it leaves
  // no pending call behind after the test.
  call.started.abort();
});
