/*
 * Runs PIN captures against a simulated library that reports only what a test raises. launch
 * starts a capture and returns a list that goes on growing as the view's callbacks are called. The
 * tests compare this list with the calls posted to the server and with the store's flag for an
 * open PIN page. They go from the end of a single capture to the wait for a token, to a second
 * capture that takes over, and to getCLCredentials, which gives its result as a promise instead of
 * through callbacks.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import type { RiloUpiCallback } from '@/native/contracts/npciLibrary';
import { phone } from '@/native/simulated/phone';
import type { CredDetails } from '@/network/wire/npci';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { storeNPCIKey, storeNPCIToken } from '@/npci/storedCredentials';
import { now } from '@/platform/chance';
import { dismissSnack } from '@/platform/ui/UiContextSlice';
import { upcalls } from '@/platform/upcalls/upcalls';
import { userSignedOut } from '@/session/session';
import { getCLCredentials } from './getCLCredentials';
import type { CaptureListener } from './pinPageReports';
import { launchCLActivity, useCLActivity } from './useCLActivity';

const request: CredDetails = {
  credType: ['pay'],
  txnId: ['T1'],
  mobileNumber: '9',
  payerAddr: 'a@k',
  payeeAddr: 'b@k',
  npciKey: 'secret-key',
};
/**
 * Failure details carry the lists of the request as JSON text: the txnId ['T1'] becomes '["T1"]',
 * and credType is reported as transactionType.
 */
const ids = { txnId: '["T1"]', transactionType: '["pay"]' };
const block = 'secret-block';

let posted: string[];
beforeEach(async () => {
  await phone.reset();
  posted = [];
  // Notes the type of each posted action. The answer has no token headers, unlike that of
  // slowServer below, so a call for a token is seen here but brings none.
  globalThis.fetch = async (_, init) => {
    const body = JSON.parse(init?.body as string) as { actionRequestContext: { type: string } };
    posted.push(body.actionRequestContext.type);
    return Response.json({});
  };
});
// The key, the block and launch's default token all contain the word "secret", so this one check
// covers them after every test. A new test value that must not be logged should contain it too.
afterEach(() => expect(JSON.stringify([phone.events, phone.callLog])).not.toContain('secret'));

const isScreenActive = () => store.getState().CLStore.isCLScreenActive;

/** Has the library send a report. It sends none by itself. */
const report = (type: string, fields: Partial<RiloUpiCallback> = {}) =>
  phone.raise('RiloUpiHandlerModule', 'RILO_UPI_CALLBACK', {
    callbackType: `RILO_UPI_${type}_CALLBACK`,
    ...fields,
  });
/**
 * Lets the call that opens the PIN page succeed without any result, so that the capture goes on
 * waiting for the reports of the test.
 */
const silence = () => phone.answer('RiloUpiHandlerModule', 'getCredentialInSameTask', undefined);

/**
 * Puts all callbacks into one list, each call as its name followed by its arguments, so that their
 * order is checked as well. onAction('TRIGGER_OTP', '2') becomes ['action', 'TRIGGER_OTP', '2'].
 */
function listener() {
  const heard: unknown[][] = [];
  const hear =
    (name: string) =>
    (...args: unknown[]) =>
      void heard.push([name, ...args]);
  const callbacks: CaptureListener = {
    onCredential: hear('credential'),
    onError: hear('error'),
    onFailure: hear('failure'),
    onLiteError: hear('lite'),
    onAction: hear('action'),
  };
  return { heard, callbacks };
}

/**
 * The default view is a new object for each call, so two launches count as two views unless a test
 * passes the same object to both.
 */
async function launch({ view = {}, type = 'PAY', token = 'secret-token' } = {}) {
  silence();
  const { heard, callbacks } = listener();
  await launchCLActivity(view, { ...request, token }, { type }, callbacks);
  return heard;
}

/** A call of `onFailure`, whose details include the ids of the transaction. */
const failure = (details: object) => ['failure', expect.any(String), { ...ids, ...details }];
const error = 'BAD_KEY';
const clErrorMessage = error;
/**
 * This error means that the user left the page. The view hears of a failure but not of an error,
 * and no new token is fetched.
 */
const left = 'USER_ABORTED';

/**
 * The last member says what is left after the capture: a call to the server for a new token, a PIN
 * page that still counts as open, or neither.
 */
type Outcome = [
  type: string,
  fields: Partial<RiloUpiCallback>,
  heard: unknown[][],
  remains: 'nothing' | 'a call for a token' | 'the page',
];

// An error outweighs a credential in the same report: with BAD_KEY and a block, the view hears the
// error and then the failure, and the block isn't passed on. In CREDENTIAL and ERROR reports, an
// error other than a cancel also leads to a call for a new token. A CREDENTIAL report without
// fields and an SMS report end as plain failures.
test.each<Outcome>([
  ['CREDENTIAL', { credentialResultData: block }, [['credential', block]], 'nothing'],
  ['CREDENTIAL', { error: left }, [failure({ clErrorMessage: left })], 'nothing'],
  [
    'CREDENTIAL',
    { error, credentialResultData: block },
    [['error', error], failure({ clErrorMessage })],
    'a call for a token',
  ],
  ['CREDENTIAL', {}, [failure({})], 'nothing'],
  [
    'ERROR',
    { error, credentialResultCode: '7' },
    [['error', error], failure({ clErrorMessage, clResultCode: '7' })],
    'a call for a token',
  ],
  ['ERROR', { error: 'User has cancelled the transaction.' }, [failure({})], 'nothing'],
  ['LITE_ERROR', { error: 'SYNC_REQUIRED' }, [['lite', 'SYNC_REQUIRED']], 'the page'],
  ['LITE_ERROR', {}, [failure({ upiLiteCallback: expect.any(String) })], 'nothing'],
  ['SMS', { credentialResultData: block }, [failure({})], 'nothing'],
  [
    'LIFECYCLE',
    { lifecycleState: 'destroyed' },
    [['failure', 'LIFECYCLE_DESTROYED', { ...ids, lifecycleState: 'destroyed' }]],
    'nothing',
  ],
])(
  'the report %s %j ends the capture, and later ones are ignored',
  async (type, fields, expected, remains) => {
    const heard = await launch();
    // None of these three reports ends the capture. The second marks the page as open, and the
    // third is passed on to the view.
    report('CL_ARGS');
    report('LIFECYCLE', { lifecycleState: 'created' });
    report('ACTION', { action: 'TRIGGER_OTP', credentialResultCode: '2' });
    expect(isScreenActive()).toBe(true);
    // splice empties the list in place, and the callbacks go on filling the same array. What is
    // compared below is therefore only what came after this point.
    expect(heard.splice(0)).toEqual([['action', 'TRIGGER_OTP', '2']]);

    report(type, fields);
    // A capture that was still running would pass both of these on, as the rows for LIFECYCLE and
    // CREDENTIAL show. Here they must add nothing.
    report('LIFECYCLE', { lifecycleState: 'destroyed' });
    report('CREDENTIAL', { credentialResultData: block });
    const isRecovered = remains === 'a call for a token';
    const calls = isRecovered ? ['KVUPI__CLIENT_GENERATE_NPCI_TOKEN'] : [];
    await waitFor(() => expect(posted).toEqual(calls));
    // The failure details may have more fields than the table names, but the number of calls has
    // to be exact.
    expect(heard).toMatchObject(expected);
    // After SYNC_REQUIRED the page still counts as open, even though "destroyed" was reported
    // since: the capture had ended by then, so that report no longer changes the flag.
    expect(isScreenActive()).toBe(remains === 'the page');
  },
);

const arrives = (credentialResultData: string) => report('CREDENTIAL', { credentialResultData });
const pageOpens = () => report('LIFECYCLE', { lifecycleState: 'created' });
/**
 * Matches exactly one call, a failure with this code, whatever details come with it.
 */
const destroyed = [expect.arrayContaining(['failure', 'LIFECYCLE_DESTROYED'])];

test('a payment isn’t told that the PIN page has closed, because it notices that itself', async () => {
  const heard = await launch({ type: 'KVUPI__SEND_MONEY_INIT' });
  pageOpens();
  report('LIFECYCLE', { lifecycleState: 'destroyed' });
  // With the type PAY the same report gives a failure, as in the table above. For this type only
  // the flag changes.
  expect(heard).toEqual([]);
  expect(isScreenActive()).toBe(false);
});

/** The view has to tell the user, because the library has no page open. */
const noToken = [
  ['error', 'NO NPCI Token Found'],
  ['failure', 'NO NPCI Token Found'],
];
/**
 * What a view hears if the call that opens the page fails or isn't answered in time.
 */
const notOpened = [['error', 'CALL_FAILED'], failure({ clResultCode: 'CALL_FAILED' })];

test('a request without a token opens no page, but fetches a token for the next one', async () => {
  expect(await launch({ token: '' })).toEqual(noToken);
  // getChallenge is the only call to the library, so no PIN page was asked for. The challenge is
  // kept in the store and is needed for the token call.
  expect(phone.calls('RiloUpiHandlerModule').map(({ call }) => call)).toEqual(['getChallenge']);
  expect(store.getState().CLStore.clStore?.challenge?.challengeType).toBe('initial');
  await waitFor(() => expect(posted).toEqual(['KVUPI__CLIENT_GENERATE_NPCI_TOKEN']));
});

describe('while a new token is fetched', () => {
  /** Holds the server's answer back until the returned function is called. */
  function slowServer() {
    const { promise: isDue, resolve: answer } = Promise.withResolvers<void>();
    // Notes whole bodies instead of types, so the tests of this group compare only how many calls
    // were posted.
    globalThis.fetch = async (_, init) => {
      posted.push(init?.body as string);
      await isDue;
      // The token is built from the challenge of its own request, so the answers to two different
      // challenges can be told apart.
      const challenge = new Headers(init?.headers).get('x-npci-token-challenge');
      const headers = {
        'x-npci-token': `secret-${challenge}`,
        'x-npci-token-expiry': String(now() + 60_000),
        'x-npci-mobile-number': '9',
      };
      return Response.json({}, { headers });
    };
    return answer;
  }
  const pinPages = () => phone.calls('RiloUpiHandlerModule', 'getCredentialInSameTask').length;

  test('several taps wait for one token, and the last one opens the PIN page', async () => {
    const answer = slowServer();
    // This capture exists only to fail: its BAD_KEY starts the fetch of a token that the two taps
    // then have to wait for.
    const refused = await launch();
    report('ERROR', { error });
    await waitFor(() => expect(refused).toHaveLength(2));
    // The spy may already hold the call that the refused capture made, so it is cleared to count
    // only those of the taps.
    const open = jest.spyOn(RiloUpiHandler, 'getCLCredentials').mockClear();
    const taps = [launch({ token: '' }), launch({ token: '' })];
    // Neither tap has posted a call of its own; both wait for the one that the refused capture
    // began.
    await waitFor(() => expect(posted).toHaveLength(1));
    expect(open).not.toHaveBeenCalled();

    answer();
    const [first, last] = await Promise.all(taps);
    const { challenge, npciTokenStore } = store.getState().CLStore.clStore ?? {};
    // Once the token is stored, the challenge that it was fetched with is gone from the store.
    expect([posted.length, challenge, Boolean(npciTokenStore)]).toEqual([1, undefined, true]);
    // The page opens once, with the token that was just stored in place of the empty one that the
    // taps were launched with.
    expect(open.mock.calls).toEqual([[{ ...request, token: npciTokenStore?.token }]]);
    arrives(block);
    // The taps come from two views, so the first is told that it was replaced, and only the last
    // gets the credential.
    expect([first, last]).toEqual([[['failure', 'LIFECYCLE_DESTROYED']], [['credential', block]]]);
  });

  test('a tap gives up after a few seconds, and the next one still gets the token', async () => {
    // The fake clock has to run before the tap, or the tap's time limit would be set on the real
    // one.
    jest.useFakeTimers();
    const answer = slowServer();
    const early = launch({ token: '' });
    await jest.advanceTimersByTimeAsync(5000);
    expect(await early).toEqual(noToken);
    const late = launch({ token: '' });
    // This tap has waited for only 1 s of its limit when the answer comes, so it is still there to
    // use the token.
    await jest.advanceTimersByTimeAsync(1000);
    jest.useRealTimers();
    answer();
    await late;
    // The early tap gave up its wait but not the fetch: the late one joined it, so there is one
    // call and one PIN page.
    expect([posted.length, pinPages()]).toEqual([1, 1]);
  });

  test('no PIN page opens for a user who has signed out, and the next user gets a new token', async () => {
    const answer = slowServer();
    const tap = launch({ token: '' });
    await waitFor(() => expect(posted).toHaveLength(1));
    // Signing out while the call is under way makes its token useless for the next tap, which
    // therefore posts a second call.
    store.dispatch(userSignedOut());
    const next = launch({ token: '' });
    await waitFor(() => expect(posted).toHaveLength(2));
    // Both calls wait for the same promise, so this answers the two of them at once.
    answer();
    expect(await tap).toEqual([['failure', 'LIFECYCLE_DESTROYED']]);
    await next;
    expect(pinPages()).toBe(1);
  });
});

test('the view is told if a call of the library fails', async () => {
  // The message contains the token on purpose: the check after each test then also proves that the
  // text of a library error isn't logged.
  phone.reject('RiloUpiHandlerModule', 'getCredentialInSameTask', new Error('not secret-token'));
  const refused = await launch();
  await waitFor(() => expect(refused).toMatchObject(notOpened));

  // Here the fetch of a new token fails at its first step. The view must still hear of the failure
  // and not wait for ever.
  phone.reject('RiloUpiHandlerModule', 'getChallenge', new Error('no challenge'));
  const heard = await launch();
  report('ERROR', { error });
  await waitFor(() => expect(heard).toMatchObject([['error', error], failure({})]));
});

test('a library that doesn’t answer is given up after 15 s, unless its page is open', async () => {
  jest.useFakeTimers();
  const silent = new Promise<void>(() => {});
  // Does without launch, because that has the library answer at once.
  const open = async () => {
    const { heard, callbacks } = listener();
    phone.answer('RiloUpiHandlerModule', 'getCredentialInSameTask', silent);
    await launchCLActivity({}, { ...request, token: 'secret-token' }, { type: 'PAY' }, callbacks);
    return heard;
  };
  const unheard = await open();
  await jest.advanceTimersByTimeAsync(15_000);
  expect(unheard).toMatchObject(notOpened);

  const heard = await open();
  // From here on the user may take any time to type, so the limit of 15 s no longer applies.
  report('LIFECYCLE', { lifecycleState: 'created' });
  await jest.advanceTimersByTimeAsync(15_000);
  jest.useRealTimers();
  report('CREDENTIAL', { credentialResultData: block });
  expect(heard).toEqual([['credential', block]]);
});

describe('if a second capture begins, only that one continues', () => {
  test('the first view is told that its page has closed, even if it was for a payment', async () => {
    const first = await launch({ type: 'KVUPI__SEND_MONEY_INIT' });
    pageOpens();
    const second = await launch();
    // The first page counts as closed, and the second hasn't reported yet that it is open.
    expect(isScreenActive()).toBe(false);
    pageOpens();
    arrives(block);
    // A payment isn't told when its own page closes, but it is told when another capture replaces
    // it.
    expect(first).toEqual(destroyed);
    expect(second).toEqual([['credential', block]]);
  });

  test('a view that asks again gets no reports for its first request', async () => {
    // The same object stands for the same view. It replaces its own request, so the first list
    // stays empty and doesn't even get a failure.
    const view = {};
    const first = await launch({ view });
    const second = await launch({ view });
    arrives(block);
    expect([first, second]).toEqual([[], [['credential', block]]]);
  });

  test('a failed capture that waits for a token doesn’t disturb the new one', async () => {
    // Holds the first capture in its search for a new token until the second has opened its page.
    const challenge = Promise.withResolvers<null>();
    phone.answer('RiloUpiHandlerModule', 'getChallenge', challenge.promise);
    const first = await launch();
    report('ERROR', { error });
    const second = await launch();
    pageOpens();
    challenge.resolve(null);
    await waitFor(() => expect(first).toMatchObject([['error', error], failure({})]));
    // The first capture ends only now. It must not reset the flag, which belongs to the page of
    // the second.
    expect(isScreenActive()).toBe(true);
    arrives(block);
    expect(second).toEqual([['credential', block]]);
  });

  test('a view that has closed gets no reports and can’t ask again', async () => {
    const { heard, callbacks } = listener();
    const { result, unmount } = await renderHook(useCLActivity);
    silence();
    const ask = () =>
      result.current.launchCLActivity({ ...request, token: 't' }, { type: 'PAY' }, callbacks);
    await ask();
    pageOpens();
    await unmount();
    // The function from the last render can still be called after the unmount, but it must not
    // reach the library: the count below stays at 1.
    await ask();
    expect(phone.calls('RiloUpiHandlerModule', 'getCredentialInSameTask')).toHaveLength(1);
    arrives(block);
    expect(heard).toEqual([]);
    expect(isScreenActive()).toBe(false);
  });
});

describe('a PIN for the UPI Lite wallet', () => {
  const updateBoundState = jest.fn(async () => undefined);
  upcalls.register('updateBoundState', updateBoundState);
  // Jest runs the body of a describe before the first test of the file, so this spy is also in
  // place for the tests above. It still calls the real method.
  const open = jest.spyOn(RiloUpiHandler, 'getCLCredentials');
  beforeEach(() => jest.clearAllMocks());

  async function ask(details: CredDetails = {}) {
    silence();
    const answer = getCLCredentials(details);
    await waitFor(() => expect(open).toHaveBeenCalledTimes(1));
    // The promise is wrapped in an object because an async function would otherwise wait for it,
    // and it settles only after a report that the test has yet to send.
    return { answer };
  }

  // The third member is the detail of the logged failure event, or null if none is logged. The
  // fourth is searched for the words "message" and "token". An ERROR report fails even if it
  // carries a block; its detail then ends in "undefined".
  test.each<[string, Partial<RiloUpiCallback>, failure: string | null, follows?: string]>([
    ['CREDENTIAL', { error: left }, 'RILO_UPI_CREDENTIAL_CALLBACK: "USER_ABORTED"', 'a message'],
    ['CREDENTIAL', { error }, 'RILO_UPI_CREDENTIAL_CALLBACK: "BAD_KEY"', 'a message, a new token'],
    ['CREDENTIAL', { credentialResultCode: 'CALL_FAILED' }, null, 'a message'],
    ['CREDENTIAL', {}, null],
    ['ERROR', { error }, 'RILO_UPI_ERROR_CALLBACK: "BAD_KEY"', 'a message, a new token'],
    ['ERROR', { error: left }, 'RILO_UPI_ERROR_CALLBACK: "USER_ABORTED"'],
    [
      'ERROR',
      { credentialResultData: block },
      'RILO_UPI_ERROR_CALLBACK: undefined',
      'a message, a new token',
    ],
    ['LITE_ERROR', { error }, 'RILO_UPI_LITE_ERROR_CALLBACK: "BAD_KEY"', 'a message'],
    ['LIFECYCLE', { lifecycleState: 'destroyed' }, null],
  ])('isn’t returned after the report %s %j', async (type, fields, detail, follows = '') => {
    // Removes the message of the case before, which would otherwise be taken for one of this case.
    store.dispatch(dismissSnack());
    const { answer } = await ask();
    pageOpens();
    report(type, fields);
    expect(await answer).toBeUndefined();
    const events = phone.events.filter(({ name }) => name === 'UPI_LITE_GET_CL_CRED_FAILURE');
    expect(events.map(({ attributes }) => attributes.detail)).toEqual(detail ? [detail] : []);
    expect(isScreenActive()).toBe(false);
    const { snackbar } = store.getState().UiContext;
    expect(snackbar?.message).toBe(
      follows.includes('message') ? 'Registration failed, please try again' : undefined,
    );
    const calls = follows.includes('token') ? ['KVUPI__CLIENT_GENERATE_NPCI_TOKEN'] : [];
    await waitFor(() => expect(posted).toEqual(calls));
  });

  test('is returned once the wallet’s state has been read, even if another capture has begun', async () => {
    const look = Promise.withResolvers<undefined>();
    // Keeps the wallet's capture between the arrival of its credential and its return, so that
    // another capture can begin and end in that gap.
    updateBoundState.mockReturnValueOnce(look.promise);
    const first = await launch();
    const { answer } = await ask();
    expect(first).toEqual(destroyed);
    arrives(block);
    const later = await launch();
    arrives('later');
    look.resolve(undefined);
    // The credential had already arrived when the later capture began, so it is returned and isn't
    // mixed up with the later one.
    expect(await answer).toBe(block);
    expect(later).toEqual([['credential', 'later']]);
  });

  test('isn’t returned if another capture begins', async () => {
    const { answer } = await ask();
    await launch();
    // The replaced request has to settle, or its caller would wait for ever.
    expect(await answer).toBeUndefined();
  });

  test.each([
    ['a valid key', 1000, 'stored-key'],
    ['no expired key', -1000, undefined],
  ])('is requested with any stored token, and with %s', async (_, milliseconds, npciKey) => {
    await storeNPCIKey('stored-key', now() + milliseconds);
    await storeNPCIToken('stored-token', 1);
    const { answer } = await ask({ credType: ['lite'], token: 'old', txnTimestamp: 'old' });
    // The given "old" has no capital T, so this matches only a timestamp that was set anew. The
    // given token is replaced as well.
    const txnTimestamp = expect.stringContaining('T');
    const sent = { credType: ['lite'], npciKey, token: 'stored-token', txnTimestamp };
    expect(open.mock.calls).toEqual([[sent]]);
    // An empty report is enough to end the capture, so that the answer settles before the next
    // test.
    report('CREDENTIAL');
    await answer;
  });
});
