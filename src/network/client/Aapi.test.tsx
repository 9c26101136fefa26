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
import { updateSession, userSignedOut } from '@/session/session';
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
  await store.dispatch(updateSession(signedIn));
  store.dispatch(updateInternetConnection(true));
  store.dispatch(removeActionTimeoutOrErrorState());
  store.dispatch(dismissSnack());
});

/** Says how the server meets the coming requests; only where it never answers is the time short. */
function script(answers: ScriptedAnswer[]): void {
  server.script(answers);
  const PAGE_FETCH_TIMEOUT = answers.some(({ hang }) => hang) ? 1000 : 15_000;
  const settings = {
    networkRetryValue: { retryCount: 1 },
    API_TIMEOUT_BASE_CONFIGS: {
      PAGE_FETCH_TIMEOUT,
      API_CALL_TIMEOUT: PAGE_FETCH_TIMEOUT,
      USER_STATE_TIMEOUT: PAGE_FETCH_TIMEOUT,
    },
  };
  const network_timeout_config = remoteValue(JSON.stringify(settings));
  store.dispatch(updateConfigStore({ network_timeout_config }));
}

const { fetchPage, apiCall, getUserState, hasStateChanged, getBlobData } = Aapi.endpoints;

const page = (pageUri = '/page', more = {}) =>
  store.dispatch(fetchPage.initiate({ payload: { pageUri }, ...more }, { track: false }));
const action = (type = 'ANY', more = {}) =>
  store.dispatch(
    apiCall.initiate({ payload: { actionRequestContext: { type } }, ...more }, { track: false }),
  );
const userState = (appEntryRequestContext?: AppEntryRequestContext) =>
  store.dispatch(getUserState.initiate({ appEntryRequestContext }, { track: false }));

const networkFailure = { status: 'FETCH_ERROR', error: 'TypeError: Network request failed' };
const timeout = { status: 'TIMEOUT_ERROR', error: 'AbortError: Aborted', name: 'AbortError' };
const refused = (error: string) => ({ status: 'FETCH_ERROR', error });
const ok = { body: { RESPONSE: 'fine' } };
const answered = { data: ok.body };

/** What a call of each kind sends, brings and leaves behind. */
const roads: {
  what: string;
  call: () => Promise<unknown>;
  answers: ScriptedAnswer[];
  /** Attempts that reached the server. */
  sent: number;
  outcome: object;
  /** Page that takes the place of all others. */
  login?: boolean;
}[] = [
  { what: 'an answer', call: page, answers: [ok], sent: 1, outcome: answered },
  {
    what: 'an outdated access token',
    call: page,
    answers: [{ status: 206 }, ok],
    sent: 2,
    outcome: answered,
  },
  {
    what: 'a refresh token that changes nothing',
    call: page,
    answers: [{ status: 206 }],
    sent: 2,
    outcome: { error: refused('{}') },
  },
  {
    what: 'a session that is not accepted',
    call: page,
    answers: [{ status: 401, body: { message: 'no', SESSION: { at: 'secret' } } }],
    sent: 1,
    outcome: { error: refused('{"message":"no"}') },
    login: true,
  },
  ...[429, 433].map((status) => ({
    what: `status ${status}`,
    call: () => action(),
    answers: [{ status, body: 'busy' }],
    sent: 1,
    outcome: { error: refused('{}') },
  })),
  {
    what: 'a connection that breaks once',
    call: page,
    answers: [{ drop: 'answer' }, ok],
    sent: 2,
    outcome: answered,
  },
  {
    what: 'a connection that breaks within the answer',
    call: page,
    answers: [{ drop: 'body', ...ok }, ok],
    sent: 2,
    outcome: answered,
  },
  {
    what: 'a connection that keeps breaking',
    call: () => action('SEND_MONEY_SUBMIT'),
    answers: [{ drop: 'answer' }],
    sent: 2,
    outcome: { error: networkFailure },
  },
  {
    what: 'no answer in time, then one',
    call: page,
    answers: [{ hang: true }, ok],
    sent: 2,
    outcome: answered,
  },
  {
    what: 'no answer in time to a payment',
    call: () => action('SEND_MONEY_SUBMIT'),
    answers: [{ hang: true }],
    sent: 1,
    outcome: { error: timeout },
  },
  {
    what: 'a redirection, which would take the tokens along',
    call: page,
    answers: [{ status: 307, headers: { location: '/elsewhere' } }],
    sent: 2,
    outcome: { error: networkFailure },
  },
  {
    what: 'an answer that is no JSON',
    call: page,
    answers: [{ headers: { 'content-type': 'text/plain' }, body: '<html>' }],
    sent: 1,
    outcome: { error: { status: 'PARSING_ERROR', error: expect.stringContaining('SyntaxError') } },
  },
  {
    what: 'an encrypted answer',
    call: () => action(),
    answers: [{ headers: { 'content-type': 'text/plain;charset=utf-8' }, body: 'AAAA' }],
    sent: 1,
    outcome: { data: 'AAAA' },
  },
  {
    what: 'a file',
    call: () => store.dispatch(getBlobData.initiate({ url: 'file' }, { track: false })),
    answers: [{ headers: { 'content-type': 'application/octet-stream' }, body: 'AAAA' }],
    sent: 1,
    outcome: { data: expect.objectContaining({ byteLength: 4 }) },
  },
];

test.each(roads)('$what: $sent sent', async ({ call, answers, sent, outcome, login }) => {
  script(answers);
  expect(await call()).toEqual(outcome);
  expect(server.requests).toHaveLength(sent);
  expect(new Set(server.requests.map(({ headers }) => headers['x-request-id'])).size).toBe(1);
  expect(jest.mocked(resetNavigationStack).mock.calls.map(([, { url }]) => url)).toEqual(
    login ? ['/login'] : [],
  );
});

test('without a network nothing is sent, and the call fails after its repeats', async () => {
  script([ok]);
  store.dispatch(updateInternetConnection(false));
  store.dispatch(updateConfigStore({}));
  expect(await page()).toEqual({ error: refused('NO_INTERNET') });
  expect(server.requests).toHaveLength(0);
  const retries = phone.events.filter(({ name }) => name === 'NETWORK_RETRY');
  expect(retries.map(({ attributes }) => attributes.retryTriggered)).toEqual([
    ...Array<boolean>(5).fill(true),
    false,
  ]);
});

test('the first failure of the network has its route traced, where that is asked for', async () => {
  script([{ status: 500 }, { drop: 'answer' }]);
  await page();
  await page();
  expect(phone.calls('TraceRouteModule')).toHaveLength(0);
  store.dispatch(updateConfigStore({ enable_trace_routing: remoteValue('true') }));
  store.dispatch(updateInternetConnection(false));
  await page();
  expect(phone.calls('TraceRouteModule')).toHaveLength(1);
});

test('a session without a refresh token ends at the login page', async () => {
  script([{ status: 206 }]);
  await store.dispatch(updateSession({ ...signedIn, rt: undefined }));
  expect(await page()).toEqual({ error: refused('Please login to continue') });
  expect(server.requests).toHaveLength(1);
  expect(resetNavigationStack).toHaveBeenCalledTimes(1);
});

test.each<[string, ScriptedAnswer[], Session]>([
  ['another user has come', [{ status: 206 }, ok], { accountId: 'b', at: 'b', rt: 'of b' }],
  ['another user has come', [{ status: 401 }], { accountId: 'b', at: 'b', rt: 'of b' }],
  ['the tokens have been replaced', [{ status: 401 }], { at: 'fresh', rt: 'refresh' }],
])('a refusal that comes when %s ends no session', async (_, answers, next) => {
  const later = Promise.withResolvers<void>();
  script(answers.map((answer) => ({ ...answer, after: later.promise })));
  const late = page();
  await waitFor(() => expect(server.requests).toHaveLength(1));
  await store.dispatch(updateSession({ ...signedIn, ...next }));
  later.resolve();
  expect(await late).toHaveProperty('error');
  expect(server.requests).toHaveLength(1);
  expect(store.getState().Auth.SESSION).toEqual({ ...signedIn, ...next });
  expect(resetNavigationStack).not.toHaveBeenCalled();
});

test('a link whose launch was refused for replaced tokens ends on an error screen', async () => {
  const later = Promise.withResolvers<void>();
  script([{ status: 401, after: later.promise }]);
  const launch = userState(link);
  await waitFor(() => expect(server.requests).toHaveLength(1));
  await store.dispatch(updateSession({ ...signedIn, at: 'fresh' }));
  later.resolve();
  await launch;
  const errorScreenType = 'SOMETHING_WENT_WRONG_USER_STATE';
  await waitFor(() =>
    expect(push).toHaveBeenCalledWith(
      Routes.ErrorScreen,
      expect.objectContaining({ errorScreenType }),
    ),
  );
});

test('refused tokens and the mark of a mocked user are gone before the login page opens', async () => {
  script([{ status: 401 }]);
  store.dispatch(setMockedUser(true));
  jest.mocked(resetNavigationStack).mockImplementationOnce(() => void page('/login'));
  await page();
  await waitFor(() => expect(server.requests).toHaveLength(2));
  const { headers } = server.requests[1] ?? {};
  expect(headers).not.toHaveProperty('at');
  expect(headers).not.toHaveProperty('x-mocked-user');
  expect(await retrieveSession()).toMatchObject({ isLoggedIn: false });
});

test('the login page knows where to return to', () => {
  redirectToLoginPage('test', '/txn/history_v3?a=b');
  const [, params] = jest.mocked(resetNavigationStack).mock.lastCall ?? [];
  expect(params?.url).toBe('/login?ret=%2Ftxn%2Fhistory_v3%3Fa%3Db');
});

test('a repeat adds the refresh token to the headers of the first attempt', async () => {
  script([{ status: 206 }, ok]);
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
  expect(repeat?.headers).toEqual({ ...first?.headers, rt: 'refresh' });
});

test('a wallet update that comes when its user has left is for nobody', async () => {
  const update = jest.fn();
  upcalls.register('updateCLAndSendBalanceFromHeader', update);
  const left = Promise.withResolvers<void>();
  script([
    { ...ok, headers: { arpc: 'in time' } },
    { ...ok, headers: { arpc: 'late' }, after: left.promise },
  ]);
  await action();
  const late = action();
  await waitFor(() => expect(server.requests).toHaveLength(2));
  store.dispatch(userSignedOut());
  left.resolve();
  await late;
  expect(update.mock.calls).toEqual([['in time']]);
});

test('the marks of an encrypted call stay with it, and with no other', async () => {
  script([{ drop: 'answer' }, ok]);
  const customHeaders = { 'x-encrypted-password': 'wrapped' };
  const encrypted = { payload: 'AAAA', customHeaders };
  const call = store.dispatch(apiCall.initiate(encrypted, { track: false }));
  expect(await call).toEqual(answered);
  await page();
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
])('the server-given path %s stays with the API origin', async (url, asked) => {
  script([ok]);
  const call = { url, method: 'POST', params: { try: 2, none: undefined }, payload: { a: 1 } };
  await store.dispatch(hasStateChanged.initiate(call, { track: false }));
  expect(server.requests).toMatchObject([{ url: asked, method: 'POST', body: '{"a":1}' }]);
});

const hang = [{ hang: true }];
const drop = [{ drop: 'answer' as const }];

test.each([
  ['a time-out', {}, hang, { snackbar: { message: 'Low Connectivity, Try Again !' } }],
  ['a time-out that the caller tells itself', { suppressTimeoutError: true }, hang, {}],
  ['a network failure', {}, drop, {}],
  [
    'a network failure of a call worth keeping',
    { canStoreActionForRetrigger: true },
    drop,
    { actionErrorOrTimeoutState: { action: { canStoreActionForRetrigger: true } } },
  ],
])('%s of an action leaves its mark', async (_, options, answers, left) => {
  script(answers);
  await action('ANY', options);
  const { snackbar, actionErrorOrTimeoutState } = store.getState().UiContext;
  expect({ snackbar, actionErrorOrTimeoutState }).toMatchObject(left);
  expect([snackbar, actionErrorOrTimeoutState].filter(Boolean)).toHaveLength(
    Object.keys(left).length,
  );
  script([ok]);
  await action('ANY', { clientRetriggeredAction: true });
  expect(store.getState().UiContext.actionErrorOrTimeoutState).toBeUndefined();
});

test('a page that timed out gets more time, until it has been fetched', async () => {
  const failedPage = () => store.getState().UiContext.pageErrorOrTimeoutState;
  store.dispatch(setPageTimeoutOrErrorState({ url: '/page', exponentialBackoffFactor: 0 }));
  script(hang);
  await page('/page', { clientRefetchPage: true });
  expect(failedPage()?.exponentialBackoffFactor).toBe(1);
  script([ok]);
  await page('/page');
  expect(failedPage()).toBeDefined();
  await page('/page', { clientRefetchPage: true });
  expect(failedPage()).toBeUndefined();
});

const link = { appEntryRequestType: 'DEEPLINK', entryRequestURL: '/from/link' } as const;
const referral = { ...link, appEntryRequestType: 'BRANCH_DEEPLINK_NO_LPA' } as const;
const lowConnectivity = 'LOW_CONNECTIVITY_USER_STATE';
const wentWrong = 'SOMETHING_WENT_WRONG_USER_STATE';

test.each([
  ['active user, plain launch', { isUPISessionActive: true }, undefined, [{ status: 500 }], []],
  ['active user, link', { isUPISessionActive: true }, link, [{ status: 500 }], [wentWrong]],
  ['no UPI session', {}, undefined, hang, [lowConnectivity]],
  ['not signed in', { isLoggedIn: false }, link, [{ status: 500 }], ['/login']],
  ['refused session', {}, link, [{ status: 401 }], ['/login']],
  ['a referral', { isUPISessionActive: true }, referral, [{ status: 500 }], []],
  ['a referral, not signed in', { isLoggedIn: false }, referral, [{ status: 500 }], []],
])('a failed launch: %s', async (_, session, entry, answers, opened) => {
  script(answers);
  await store.dispatch(updateSession({ ...signedIn, ...session }));
  expect(await userState(entry)).toHaveProperty('error');
  await new Promise(setImmediate);
  expect([
    ...jest.mocked(resetNavigationStack).mock.calls.map(([, { url }]) => url),
    ...jest.mocked(push).mock.calls.map(([, { errorScreenType }]) => errorScreenType),
  ]).toEqual(opened);
  const reports = phone.events.filter(({ type }) => type === 'NETWORK_CALL_EVENT');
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

test.each([
  ['/page', {}, 15_000],
  ['/page', { exponentialBackoffFactor: 0 }, 15_000],
  ['/page', { exponentialBackoffFactor: 3 }, 120_000],
  ['/page', { noTimeout: true }, undefined],
  ['/homepage', {}, undefined],
  ['/homepage?tab=1', {}, 15_000],
])('the page %s with %j has %p ms', (pageUri, options, timeout) => {
  const args = { payload: { pageUri }, ...options };
  expect(pageFetchTimeout(args, builtIn)).toBe(timeout);
  expect(pageFetchTimeout(args, withoutTimeouts)).toBeUndefined();
});

test.each([
  ['ANY', {}, 15_000],
  ['ANY', { noTimeout: true }, undefined],
  ['KVUPI__SEND_MONEY', {}, undefined],
])('the action %s with %j has %p ms', (type, options, timeout) => {
  const args = { payload: { actionRequestContext: { type } }, ...options };
  expect(apiCallTimeout(args, builtIn)).toBe(timeout);
  expect(apiCallTimeout(args, withoutTimeouts)).toBeUndefined();
});

test('an encrypted action and the user state have a time-out like others', () => {
  expect(apiCallTimeout({ payload: 'KVUPI__SEND_MONEY' }, builtIn)).toBe(15_000);
  expect([userStateTimeout(builtIn), userStateTimeout(withoutTimeouts)]).toEqual([
    15_000,
    undefined,
  ]);
});

const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
const keptCalls = () => Object.keys(store.getState().aapi.mutations);

test('a view shows the call that it made last, and the store keeps that answer alone', async () => {
  const answers = new Map<string, () => void>();
  globalThis.fetch = (_, init) =>
    new Promise((resolve) => {
      const body = init?.body as string;
      answers.set(body, () => resolve(new Response(`{"RESPONSE":${body}}`)));
    });
  const { result, unmount } = await renderHook(() => useLazyFetchPageQuery(), { wrapper });
  const open = (pageUri: string) =>
    act(() => ({ made: result.current[0]({ payload: { pageUri }, noTimeout: true }) }));
  const first = await open('/first');
  const second = await open('/second');
  expect(result.current[1]).toMatchObject({ isLoading: true, status: 'pending' });
  await waitFor(() => expect(answers.size).toBe(2));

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
  expect(result.current[1].data).toBe((await second.made).data);
  expect(keptCalls()).toEqual([second.made.requestId]);
  await unmount();
  expect(keptCalls()).toEqual([]);
});

test('a view whose result is held back stops loading, without data', async () => {
  globalThis.fetch = () => new Promise(() => undefined);
  const { result } = await renderHook(() => useApiCallMutation(), { wrapper });
  const payload = { actionRequestContext: { type: 'ANY' } };
  const call = await act(() => ({ started: result.current[0]({ payload, noTimeout: true }) }));
  await waitFor(() => expect(result.current[1].isLoading).toBe(true));

  await act(async () => store.dispatch(endWithoutAnswer(call.started)));
  expect(result.current[1]).toMatchObject({ isLoading: false, isSuccess: false, isError: false });
  call.started.abort();
});
