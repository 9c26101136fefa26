import { store } from '@/app/store';
import type { BindingSmsAnswer } from '@/native/contracts/sms';
import { phone } from '@/native/simulated/phone';
import type { RouteDescriptor } from '@/navigation/routeDescriptor';
import { noteCaller, type Caller } from '@/network/client/caller';
import type { ApiCallArgs } from '@/network/wire/actionCall';
import type { ActionResponse, ActionResponseContext } from '@/network/wire/answer';
import type { Session } from '@/network/wire/session';
import { setTxnContextInfo } from '@/npci/CLContextSlice';
import { secureStore } from '@/platform/storage/secureStore';
import { TimedAsyncStore } from '@/platform/storage/TimedAsyncStore';
import { upcalls, type Upcalls } from '@/platform/upcalls/upcalls';
import { resetAuthenticationState, setAuthenticationState } from '@/session/AuthSlice';
import { signedOutSession, updateSession, userSignedOut } from '@/session/session';
import { isForeignSim } from './deviceBindingSteps';

/** The open pages, from the bottom to the top. */
let mockRoutes: RouteDescriptor[] = [];
/** All calls that the steps have made, in order. */
const mockCalls: unknown[][] = [];

jest.mock('@/navigation/navigationService', () => {
  const operations = [
    'push',
    'navigate',
    'resetNavigationStack',
    'resetToRoute',
    'replaceNavigationStack',
    'resetAndPersistHomepage',
  ];
  const record =
    (name: string) =>
    (...args: unknown[]) =>
      void mockCalls.push([name, ...args]);
  return {
    ...Object.fromEntries(operations.map((name) => [name, record(name)])),
    openRoutes: () => mockRoutes,
  };
});

const upcallNames = [
  'logoutRoutineCleanup',
  'updateUPILiteDetails',
  'getCredBlockForRegister',
  'updateStateAndSendBalance',
  'handleRegisterClAndPostExecutionAction',
  'handleClSyncAndPostExecutionAction',
  'handleUPILiteDeregisterAndPostExecution',
  'updateLastUsedBankDetails',
  'openShareDialog',
  'imageUrlToBase64',
  'answerPartnerCardHandshake',
  'openPartnerCards',
  'openPartnerCardLink',
] as const satisfies (keyof Upcalls)[];

beforeAll(() => {
  for (const name of upcallNames) {
    upcalls.register(name, ((...args: unknown[]) => {
      mockCalls.push([name, ...args]);
      return name === 'imageUrlToBase64' ? Promise.resolve('picture') : undefined;
    }) as never);
  }
});

beforeEach(async () => {
  mockCalls.length = 0;
  await phone.reset();
});

interface Example {
  context?: object;
  response?: ActionResponse;
  session?: Session;
  call?: Partial<ApiCallArgs>;
  request?: object;
  caller?: Caller;
}

/**
 * Dispatches an answer as the API client does. Returns what the middlewares and the store made of
 * it.
 */
async function answerWith({ context, response, session, call, request, caller }: Example) {
  const requestId = String(Math.random());
  const arg = {
    endpointName: 'apiCall',
    type: 'mutation',
    track: true,
    originalArgs: { payload: { actionRequestContext: { type: 'ASKED', ...request } }, ...call },
  };
  store.dispatch({
    type: 'aapi/executeMutation/pending',
    meta: { requestId, arg, requestStatus: 'pending', startedTimeStamp: 1 },
  });
  const answer = {
    type: 'aapi/executeMutation/fulfilled',
    payload: {
      RESPONSE: { ...response, actionResponseContext: context as ActionResponseContext },
      SESSION: session,
    },
    meta: {
      requestId,
      arg,
      requestStatus: 'fulfilled',
      baseQueryMeta: { caller },
    },
  };
  const passedOn: unknown = await Promise.resolve(store.dispatch(answer));
  return { passedOn, state: store.getState().aapi.mutations[requestId] };
}

const next = (url: string, params = {}) => ({ type: 'NAVIGATION', url, params });
const byDefault = (action: object) => ({ type: 'DEFAULT_ACTION_RESPONSE', action });

test.each<[string, Example, ...unknown[][]]>([
  ['an empty answer does nothing', {}],
  ['an answer of an unknown type does nothing', { context: { type: 'constructor' } }],
  ['a page opens', { context: byDefault(next('/a')) }, ['push', 'home', { url: '/a' }, false]],
  [
    'the page of a bottom tab opens',
    { context: byDefault(next('/homepage?x')) },
    ['push', 'home', { url: '/homepage?x' }, true],
  ],
  [
    'the mode "clear" closes all other pages',
    { context: byDefault(next('/a', { mode: 'clear' })) },
    ['resetNavigationStack', 'home', { url: '/a' }],
  ],
  [
    'the mode "replace" replaces the current page',
    { context: byDefault(next('/a', { mode: 'replace' })) },
    ['replaceNavigationStack', 'home', { url: '/a' }],
  ],
  [
    'the mode "navigate" returns to a page that is open',
    { context: byDefault(next('/a', { mode: 'navigate' })) },
    ['navigate', 'home', { url: '/a' }],
  ],
  [
    'the mode "persist_homepage" keeps only the home page below the new one',
    { context: byDefault(next('/a', { mode: 'persist_homepage' })) },
    ['resetAndPersistHomepage', 'home', { url: '/a' }],
  ],
  [
    'the status page of a payment is opened by the caller',
    { context: byDefault(next('/txn/paymode/status')) },
  ],
  [
    'the choice of a SIM card has a screen of its own',
    { context: byDefault(next('/upi/onboard/sim_select')) },
    ['push', 'SIMSelection', {}, false],
  ],
  [
    'the home page is refreshed',
    { context: byDefault(next('homepage')) },
    ['push', 'home', { refreshPage: 'SOFT_REFRESH' }, false],
  ],
  [
    'the OTP page for a forgotten app PIN knows where to return to',
    {
      context: byDefault(next('/otp')),
      request: { type: 'KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP' },
      call: { forgotAppPinRetAction: next('/back') },
    },
    ['push', 'home', { url: '/otp', retAction: next('/back') }],
  ],
  [
    'no page opens if the caller handles the answer itself',
    { context: byDefault(next('/a')), call: { ignoreMiddlewareRouting: true } },
  ],
  [
    'the page of a scanned payment is opened by the scanner',
    {
      context: byDefault(next('/a')),
      request: { type: 'KVUPI__QR_SCAN_AND_PAY', qrScannedData: 'upi://pay?pa=a' },
    },
  ],
  [
    'the page of a scanned mandate opens',
    {
      context: byDefault(next('/a')),
      request: { type: 'KVUPI__QR_SCAN_AND_PAY', qrScannedData: 'upi://mandate?pa=a' },
    },
    ['push', 'home', { url: '/a' }, false],
  ],
  [
    'a web page opens with its start data',
    {
      context: byDefault({
        type: 'CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS',
        url: 'https://a.example/b?c=d#e',
        params: { requestContext: { f: 'g' } },
      }),
    },
    [
      'push',
      'home',
      {
        url: 'https://a.example/b?c=d&skip_native_redirect=true#e',
        screenParams: { injectedJavascriptData: '{"f":"g"}' },
      },
    ],
  ],
  [
    'the partner’s cards open',
    { context: byDefault({ type: 'KVCBC__UPSWING_TO_INVOKE_SDK' }) },
    ['openPartnerCards'],
  ],
  [
    'a link of the card partner opens',
    { context: byDefault({ type: 'CLIENT_UPSWING_INVOKE_DEEPLINKS' }) },
    ['openPartnerCardLink', {}],
  ],
  [
    'the handshake of the card partner is answered',
    { context: { type: 'KVCBC__UPSWING_INVOKE_SDK', ici: 'i', gst: 'g' } },
    ['answerPartnerCardHandshake', 'i', 'g'],
  ],
  [
    'the result of a payment for another app opens',
    { context: { type: 'INTENT_ACTION_RESPONSE', action: next('/a') } },
    [
      'push',
      'home',
      { url: '/a', intentCloseData: { intentPayData: {}, intentClosePageTimeout: 3000 } },
    ],
  ],
  [
    'the result of a payment for another app is left to a caller that handles it',
    {
      context: { type: 'INTENT_ACTION_RESPONSE', action: next('/a') },
      call: { ignoreMiddlewareRouting: true },
    },
  ],
  [
    '"forceNavigate" opens the result of a payment even if the caller handles it',
    {
      context: { type: 'INTENT_ACTION_RESPONSE', action: next('/a', { forceNavigate: true }) },
      call: { ignoreMiddlewareRouting: true },
    },
    ['push', 'home', { url: '/a' }],
  ],
  [
    'a declined payment returns to its amount page',
    { context: { type: 'FAILED_TXN_RESPONSE', dataMap: { mode: 'VPA', paymentAddress: 'a@b' } } },
    [
      'push',
      'AmountInputV2',
      {
        url: '/txn/amt/v3',
        requestContext: { mode: 'VPA', paymentAddress: 'a@b', type: 'KVUPI__SEND_MONEY' },
      },
    ],
  ],
  [
    'a declined payment is left to a caller that handles it',
    { context: { type: 'FAILED_TXN_RESPONSE' }, call: { ignoreMiddlewareRouting: true } },
  ],
  [
    'a login updates the wallet and opens its page',
    { context: { type: 'LOGIN_V2', retUrl: '/a' }, session: { isLoggedIn: true } },
    ['updateUPILiteDetails'],
    ['resetNavigationStack', 'home', { url: '/a' }],
  ],
  [
    'a login with "cvpEnabled" opens the screen LOGIN_CVP first',
    { context: { type: 'LOGIN_V2', retUrl: '/a', cvpEnabled: true } },
    ['resetToRoute', 'LOGIN_CVP', { url: '/a' }],
  ],
  [
    'a verified login id opens its landing page',
    { context: { type: 'LOGIN_ID_VERIFY_V2', landingPageAction: { originalUrl: '/a' } } },
    ['push', 'home', { url: '/a' }],
  ],
  [
    'a successful logout starts the clean-up',
    { context: { type: 'KVLOGIN__LOGOUT_ACTION_RESPONSE' }, response: { actionSuccess: true } },
    ['logoutRoutineCleanup'],
  ],
  [
    'a refused logout does nothing',
    { context: { type: 'KVLOGIN__LOGOUT_ACTION_RESPONSE' }, response: { actionSuccess: false } },
  ],
  [
    'the page for a new app PIN opens',
    { context: { type: 'CLIENT_SET_APP_PIN' } },
    ['resetNavigationStack', 'mpin', { url: '/setMPIN', MPINPageType: 'SetMPINPage' }],
  ],
  [
    'a page opens and is refreshed',
    { context: { type: 'PAGE_REFRESH_ACTION_RESPONSE', action: next('/a') } },
    ['push', 'home', { url: '/a', refreshPage: 'SOFT_REFRESH' }],
  ],
  [
    'the registration of a wallet starts',
    { context: { type: 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK' } },
    ['getCredBlockForRegister', {}],
  ],
  [
    'the balance of the wallet is updated',
    { context: { type: 'CLIENT_UPDATE_CL_GET_BALANCE_ACTION' } },
    ['updateStateAndSendBalance', {}],
  ],
])('%s', async (_, example, ...expected) => {
  const { passedOn, state } = await answerWith(example);
  expect(mockCalls).toEqual(
    expected.map((call) =>
      call.map((value) =>
        typeof value === 'object' ? expect.objectContaining(withParts(value ?? {})) : value,
      ),
    ),
  );
  expect(passedOn).toBeDefined();
  expect(state).toMatchObject({ status: 'fulfilled' });
});

function withParts(value: object): object {
  return Object.fromEntries(
    Object.entries(value).map(([key, part]) => [
      key,
      typeof part === 'object' && part ? expect.objectContaining(part as object) : part,
    ]),
  );
}

test.each([
  [
    { type: 'CLIENT_REGISTER_CL_SYNC_ARPC_GET_BALANCE_ACTION' },
    ['handleRegisterClAndPostExecutionAction'],
  ],
  [{ type: 'KVUPI__UPI_LITE_REGISTER_ARPC' }, ['handleClSyncAndPostExecutionAction']],
  [{ type: 'CLIENT_DEREGISTER_LITE_CL_ACTION' }, ['handleUPILiteDeregisterAndPostExecution']],
  [byDefault({ type: 'CLIENT_SHARE' }), []],
])('%o is held back, and the view stops loading', async (context, names) => {
  const { passedOn, state } = await answerWith({ context });
  expect(mockCalls.map(([name]) => name)).toEqual(names);
  expect(passedOn).toBeUndefined();
  expect(state).toBeUndefined();
});

test('a picture is fetched before the share sheet opens', async () => {
  const shareContext = { text: { text: 'Look' }, image: { source: 'https://a.example/b.png' } };
  await answerWith({
    context: byDefault({ type: 'CLIENT_SHARE', params: { dataAction: { shareContext } } }),
  });
  expect(mockCalls).toEqual([
    ['imageUrlToBase64', 'https://a.example/b.png'],
    [
      'openShareDialog',
      expect.objectContaining({ message: 'Look', url: 'data:image/png;base64,picture' }),
    ],
  ]);
});

test.each([
  ['SUCCESS', [['updateLastUsedBankDetails', { allowCcPayment: true, bankUniqueId: 'bank' }]], {}],
  ['FAILED', [], { bank: 'bank' }],
])(
  'the result %s of a payment is remembered for its bank account',
  async (transactionstatus, expected, failed) => {
    store.dispatch(setTxnContextInfo({ allowCcPayment: true, bankUniqueId: 'bank' }));
    await answerWith({
      context: byDefault({ type: 'OTHER', params: { transactionstatus } }),
      call: { ignoreMiddlewareRouting: true },
    });
    expect(mockCalls).toEqual(expected);
    expect(store.getState().CLStore.errorInCurrentSession).toEqual(failed);
  },
);

test('a running cool-down of device binding is not extended', async () => {
  const context = {
    type: 'TIMER_KEY_VALUE_ACTION_RESPONSE',
    clientTimer: true,
    timerKeyType: 'DEVICE_BINDING',
    expiryTimeMS: 60_000,
    action: next('/wait'),
  };
  await answerWith({ context });
  const first = await TimedAsyncStore.getItem('DEVICE_BINDING');
  await answerWith({ context: { ...context, expiryTimeMS: 900_000 } });
  expect(await TimedAsyncStore.getItem('DEVICE_BINDING')).toEqual(first);
  expect(mockCalls).toHaveLength(2);
});

const setPin = { url: '/setMPIN', MPINPageType: 'SetMPINPage', retAction: next('/then') };

test.each([
  ['/set-app-pin', 'biometrics', ['resetNavigationStack', 'SIMSelection', { url: '/then' }]],
  ['/set-app-pin', 'a PIN', ['resetNavigationStack', 'SIMSelection', { url: '/then' }]],
  ['/set-app-pin', 'a broken store', ['resetNavigationStack', 'SIMSelection', { url: '/then' }]],
  ['/set-app-pin', 'neither biometrics nor a PIN', ['resetNavigationStack', 'mpin', setPin]],
  ['/set-app-pin', 'unknown biometrics', ['resetNavigationStack', 'mpin', setPin]],
  ['/change-app-pin', 'no PIN', ['navigate', 'mpin', setPin]],
  [
    '/change-app-pin',
    'a PIN',
    ['navigate', 'mpin', { ...setPin, url: '/changeMPIN', MPINPageType: 'OldMPINPage' }],
  ],
])('%s opens the right page on a phone with %s', async (clientUri, lock, expected) => {
  phone.modules.DeviceModule.change({ hasBiometrics: lock === 'biometrics' });
  if (lock === 'unknown biometrics') {
    phone.reject('DeviceModule', 'isRequiredBiometricAvailable', new Error('no answer'));
  }
  if (lock === 'a PIN') {
    await secureStore.set('KvMpinPerm', 'KvMpinPerm', '1234');
  }
  if (lock === 'a broken store') {
    phone.reject('SecureStorage', 'get', new Error('locked'));
  }
  await answerWith({
    context: {
      type: 'KVUPI__CLIENT_MPIN_ACTION_RESPONSE',
      clientUri,
      postMpinExecutionAction: next('/then'),
    },
  });
  expect(mockCalls).toEqual([expected]);
});

const message = {
  type: 'CLIENT_SEND_MESSAGE',
  messageContent: 'token',
  networkProvider: '9000000000',
  subscriptionId: '1',
  postExecuteAction: next('/wait', { requestContext: { pollingContext: { interval: 5 } } }),
};

test('the binding SMS is sent, and the waiting page reports whether it was found in the outbox', async () => {
  await answerWith({ context: message });
  await new Promise(setImmediate);
  expect(phone.calls('SMSModule', 'autoSend')).toHaveLength(1);
  const requestContext = { pollingContext: { interval: 5, clientSmsReadFromInbox: true } };
  expect(mockCalls).toEqual([
    ['push', 'home', expect.objectContaining({ requestParams: { requestContext } }), false],
  ]);
  expect(store.getState().CLStore.clStore?.challenge?.challengeType).toBe('initial');
});

test.each([true, false])(
  'no page opens if the user signs out while the binding SMS is being sent (success: %s)',
  async (autoSendSMSStatus) => {
    const { promise, resolve } = Promise.withResolvers<BindingSmsAnswer>();
    phone.answer('SMSModule', 'autoSend', promise);
    void answerWith({ context: message });
    await new Promise(setImmediate);
    expect(phone.calls('SMSModule', 'autoSend')).toHaveLength(1);
    store.dispatch(userSignedOut());
    resolve({ autoSendSMSStatus, autoSendSMSInboxReadStatus: true, autoSendFailureReason: '' });
    await new Promise(setImmediate);
    expect(mockCalls).toEqual([]);
  },
);

test('an error page opens if the binding SMS fails', async () => {
  await answerWith({ context: { ...message, subscriptionId: '9' } });
  expect(mockCalls).toEqual([
    [
      'resetNavigationStack',
      'errorScreen',
      { url: '/errorScreen', errorScreenType: 'SMS_FAILURE' },
    ],
  ]);
});

test('an error page opens if the phone refuses to send the binding SMS', async () => {
  phone.reject('SMSModule', 'autoSend', new Error('no permission'));
  await answerWith({ context: message });
  expect(mockCalls.map(([name, route]) => [name, route])).toEqual([
    ['resetNavigationStack', 'errorScreen'],
  ]);
});

test.each([
  ['919000000001', '9000000001', false],
  ['919000000002', '9000000001', true],
  ['', '9000000001', false],
  ['919000000002', undefined, false],
])(
  'a SIM card with the number %p is foreign to the user with the number %p: %p',
  (number, mobileNumber, isForeign) => {
    const SIMSlotInfo = [{ name: 'JIO', number, simSlotIndex: 0, ssid: '1' }];
    expect(isForeignSim({ SIMSlotInfo }, '1', mobileNumber)).toBe(isForeign);
  },
);

const amountOf = (paymentAddress: string) => ({
  name: 'AmountInputV2',
  key: '/txn/amt/v3',
  params: { requestContext: { paymentAddress } },
});
const sheet = { name: 'home', key: '/sheet', params: { screenType: 'BottomSheet' } };
const meera = amountOf('meera@kavora');

test.each<[string, RouteDescriptor[], RouteDescriptor[], isOpened: boolean]>([
  ['is still there', [meera], [meera], true],
  ['has opened a sheet over it', [meera], [meera, sheet], true],
  ['has closed the sheet where it began', [meera, sheet], [meera], false],
  ['has gone on to another page', [meera], [meera, { name: 'home', key: '/a' }], false],
  ['has chosen another payee on it', [meera], [amountOf('ravi@kavora')], false],
])(
  'an answer opens a page only where its call began: the user %s',
  async (_, before, now, isOpened) => {
    mockRoutes = before;
    const caller = noteCaller();
    mockRoutes = now;
    for (const context of [
      byDefault(next('/a')),
      { type: 'FAILED_TXN_RESPONSE' },
      { type: 'PAGE_REFRESH_ACTION_RESPONSE', action: next('/a') },
      { type: 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK' },
    ]) {
      await answerWith({ context, caller });
      expect(mockCalls.splice(0)).toHaveLength(Number(isOpened));
    }
    mockRoutes = [];
  },
);

test('an answer to the previous user opens no page for the next one', async () => {
  const context = byDefault(next('/a'));
  const caller = noteCaller();
  await store.dispatch(updateSession({ isLoggedIn: true, accountId: 'next', at: 'new' }));
  await answerWith({ context, caller });
  expect(mockCalls).toEqual([]);
  await answerWith({ context, caller: noteCaller() });
  expect(mockCalls).toHaveLength(1);
  store.dispatch(userSignedOut());
});

test.each([
  ['deletes the data of the user', 'after the server has ended the session', signedOutSession, 1],
  ['deletes nothing', 'after somebody else has signed in', { isLoggedIn: true, accountId: 'b' }, 0],
])('a logout %s if it is answered %s', async (_, __, session, cleanUps) => {
  await store.dispatch(updateSession({ isLoggedIn: true, accountId: 'a' }));
  const caller = noteCaller();
  await store.dispatch(updateSession(session));
  const context = { type: 'KVLOGIN__LOGOUT_ACTION_RESPONSE' };
  await answerWith({ context, response: { actionSuccess: true }, caller });
  expect(mockCalls).toHaveLength(cleanUps);
});

test('the answer is passed on even if its step fails', async () => {
  jest.spyOn(console, 'error').mockReturnValueOnce();
  jest.spyOn(mockCalls, 'push').mockImplementationOnce(() => {
    throw new Error('no such screen');
  });
  const { state } = await answerWith({ context: byDefault(next('/a')) });
  expect(mockCalls).toHaveLength(0);
  expect(state).toMatchObject({ status: 'fulfilled' });
});

test.each([
  ['unlocks the app', resetAuthenticationState()],
  [
    'unlocks the app even if the previous session ended at the page for the app PIN',
    setAuthenticationState('ROUTED_TO_MPIN'),
  ],
])('signing in %s', async (_, before) => {
  store.dispatch(before);
  await answerWith({ context: { type: 'LOGIN_V2' }, session: { isLoggedIn: true } });
  expect(store.getState().Auth.authenticationState).toBe('AUTHENTICATED');
});
