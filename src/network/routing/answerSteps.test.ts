import { store } from '@/app/store';
import type { BindingSmsAnswer } from '@/native/contracts/sms';
import { phone } from '@/native/simulated/phone';
import type { ApiCallArgs } from '@/network/wire/actionCall';
import type { ActionResponse, ActionResponseContext } from '@/network/wire/answer';
import type { Session } from '@/network/wire/session';
import { setTxnContextInfo } from '@/npci/CLContextSlice';
import { secureStore } from '@/platform/storage/secureStore';
import { TimedAsyncStore } from '@/platform/storage/TimedAsyncStore';
import { upcalls, type Upcalls } from '@/platform/upcalls/upcalls';
import { resetAuthenticationState, setAuthenticationState } from '@/session/AuthSlice';
import { updateSession, userSignedOut } from '@/session/session';
import { isForeignSim } from './deviceBindingSteps';

/** Everything that the router called, in order. */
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
  return Object.fromEntries(operations.map((name) => [name, record(name)]));
});

const serviceNames = [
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
  for (const name of serviceNames) {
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
  /** The access token that the call went out with. */
  token?: string;
}

/** Publishes an answer as the API client does; gives what the state store made of it. */
async function answerWith({ context, response, session, call, request, token }: Example) {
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
      baseQueryMeta: token && { request: new Request('http://a/', { headers: { at: token } }) },
    },
  };
  const passedOn: unknown = await Promise.resolve(store.dispatch(answer));
  return { passedOn, state: store.getState().aapi.mutations[requestId] };
}

const next = (url: string, params = {}) => ({ type: 'NAVIGATION', url, params });
const byDefault = (action: object) => ({ type: 'DEFAULT_ACTION_RESPONSE', action });

test.each<[string, Example, ...unknown[][]]>([
  ['nothing', {}],
  ['an unknown type', { context: { type: 'constructor' } }],
  ['a page', { context: byDefault(next('/a')) }, ['push', 'home', { url: '/a' }, false]],
  [
    'a tab',
    { context: byDefault(next('/homepage?x')) },
    ['push', 'home', { url: '/homepage?x' }, true],
  ],
  [
    'a cleared stack',
    { context: byDefault(next('/a', { mode: 'clear' })) },
    ['resetNavigationStack', 'home', { url: '/a' }],
  ],
  [
    'a replaced page',
    { context: byDefault(next('/a', { mode: 'replace' })) },
    ['replaceNavigationStack', 'home', { url: '/a' }],
  ],
  [
    'an open page',
    { context: byDefault(next('/a', { mode: 'navigate' })) },
    ['navigate', 'home', { url: '/a' }],
  ],
  [
    'a page over home',
    { context: byDefault(next('/a', { mode: 'persist_homepage' })) },
    ['resetAndPersistHomepage', 'home', { url: '/a' }],
  ],
  ['a payment status', { context: byDefault(next('/txn/paymode/status')) }],
  [
    'SIM choice',
    { context: byDefault(next('/upi/onboard/sim_select')) },
    ['push', 'SIMSelection', {}, false],
  ],
  [
    'the home page anew',
    { context: byDefault(next('homepage')) },
    ['push', 'home', { refreshPage: 'SOFT_REFRESH' }, false],
  ],
  [
    'a forgotten PIN',
    {
      context: byDefault(next('/otp')),
      request: { type: 'KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP' },
      call: { forgotAppPinRetAction: next('/back') },
    },
    ['push', 'home', { url: '/otp', retAction: next('/back') }],
  ],
  ['an unrouted call', { context: byDefault(next('/a')), call: { ignoreMiddlewareRouting: true } }],
  [
    "a scanner's call",
    {
      context: byDefault(next('/a')),
      request: { type: 'KVUPI__QR_SCAN_AND_PAY', qrScannedData: 'upi://pay?pa=a' },
    },
  ],
  [
    "a scanner's mandate",
    {
      context: byDefault(next('/a')),
      request: { type: 'KVUPI__QR_SCAN_AND_PAY', qrScannedData: 'upi://mandate?pa=a' },
    },
    ['push', 'home', { url: '/a' }, false],
  ],
  [
    'a web page',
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
    'partner cards',
    { context: byDefault({ type: 'KVCBC__UPSWING_TO_INVOKE_SDK' }) },
    ['openPartnerCards'],
  ],
  [
    'a partner link',
    { context: byDefault({ type: 'CLIENT_UPSWING_INVOKE_DEEPLINKS' }) },
    ['openPartnerCardLink', {}],
  ],
  [
    'a partner handshake',
    { context: { type: 'KVCBC__UPSWING_INVOKE_SDK', ici: 'i', gst: 'g' } },
    ['answerPartnerCardHandshake', 'i', 'g'],
  ],
  [
    'an intent',
    { context: { type: 'INTENT_ACTION_RESPONSE', action: next('/a') } },
    [
      'push',
      'home',
      { url: '/a', intentCloseData: { intentPayData: {}, intentClosePageTimeout: 3000 } },
    ],
  ],
  [
    'an unrouted intent',
    {
      context: { type: 'INTENT_ACTION_RESPONSE', action: next('/a') },
      call: { ignoreMiddlewareRouting: true },
    },
  ],
  [
    'a forced intent',
    {
      context: { type: 'INTENT_ACTION_RESPONSE', action: next('/a', { forceNavigate: true }) },
      call: { ignoreMiddlewareRouting: true },
    },
    ['push', 'home', { url: '/a' }],
  ],
  [
    'a failed payment',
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
    'one that its own page follows',
    { context: { type: 'FAILED_TXN_RESPONSE' }, call: { ignoreMiddlewareRouting: true } },
  ],
  [
    'a login',
    { context: { type: 'LOGIN_V2', retUrl: '/a' }, session: { isLoggedIn: true } },
    ['updateUPILiteDetails'],
    ['resetNavigationStack', 'home', { url: '/a' }],
  ],
  [
    'a login that verifies',
    { context: { type: 'LOGIN_V2', retUrl: '/a', cvpEnabled: true } },
    ['resetToRoute', 'LOGIN_CVP', { url: '/a' }],
  ],
  [
    'a login page',
    { context: { type: 'LOGIN_ID_VERIFY_V2', landingPageAction: { originalUrl: '/a' } } },
    ['push', 'home', { url: '/a' }],
  ],
  [
    'a logout',
    { context: { type: 'KVLOGIN__LOGOUT_ACTION_RESPONSE' }, response: { actionSuccess: true } },
    ['logoutRoutineCleanup'],
  ],
  [
    'a refused logout',
    { context: { type: 'KVLOGIN__LOGOUT_ACTION_RESPONSE' }, response: { actionSuccess: false } },
  ],
  [
    'a new app PIN',
    { context: { type: 'CLIENT_SET_APP_PIN' } },
    ['resetNavigationStack', 'mpin', { url: '/setMPIN', MPINPageType: 'SetMPINPage' }],
  ],
  [
    'a page to refresh',
    { context: { type: 'PAGE_REFRESH_ACTION_RESPONSE', action: next('/a') } },
    ['push', 'home', { url: '/a', refreshPage: 'SOFT_REFRESH' }],
  ],
  [
    'a wallet to register',
    { context: { type: 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK' } },
    ['getCredBlockForRegister', {}],
  ],
  [
    'a wallet balance',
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
])('%o is held back, and the view stops waiting', async (context, names) => {
  const { passedOn, state } = await answerWith({ context });
  expect(mockCalls.map(([name]) => name)).toEqual(names);
  expect(passedOn).toBeUndefined();
  expect(state).toBeUndefined();
});

test('a shared picture is fetched first', async () => {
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
])('the bank outcome %s is remembered', async (transactionstatus, expected, failed) => {
  store.dispatch(setTxnContextInfo({ allowCcPayment: true, bankUniqueId: 'bank' }));
  await answerWith({
    context: byDefault({ type: 'OTHER', params: { transactionstatus } }),
    call: { ignoreMiddlewareRouting: true },
  });
  expect(mockCalls).toEqual(expected);
  expect(store.getState().CLStore.errorInCurrentSession).toEqual(failed);
});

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
  ['/set-app-pin', 'nothing', ['resetNavigationStack', 'mpin', setPin]],
  ['/set-app-pin', 'unknown biometrics', ['resetNavigationStack', 'mpin', setPin]],
  ['/change-app-pin', 'nothing', ['navigate', 'mpin', setPin]],
  [
    '/change-app-pin',
    'a PIN',
    ['navigate', 'mpin', { ...setPin, url: '/changeMPIN', MPINPageType: 'OldMPINPage' }],
  ],
])('%s on a phone with %s', async (clientUri, lock, expected) => {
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

test('the binding message goes out, and the waiting page tells whether it was seen', async () => {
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
  'a binding message whose sending ends (%s) after a logout leads nobody anywhere',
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

test('a binding message that fails ends on its error page', async () => {
  await answerWith({ context: { ...message, subscriptionId: '9' } });
  expect(mockCalls).toEqual([
    [
      'resetNavigationStack',
      'errorScreen',
      { url: '/errorScreen', errorScreenType: 'SMS_FAILURE' },
    ],
  ]);
});

test('a phone that cannot send the binding message at all ends there too', async () => {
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
])('a SIM card with %s for the user of %s', (number, mobileNumber, isForeign) => {
  const SIMSlotInfo = [{ name: 'JIO', number, simSlotIndex: 0, ssid: '1' }];
  expect(isForeignSim({ SIMSlotInfo }, '1', mobileNumber)).toBe(isForeign);
});

test('an answer to a user who has left leads the next one nowhere', async () => {
  await store.dispatch(updateSession({ isLoggedIn: true, accountId: 'next', at: 'new' }));
  const answer = { context: byDefault(next('/a')), session: { accountId: 'one' } };
  await answerWith({ ...answer, token: 'old' });
  expect(mockCalls).toEqual([]);
  await answerWith({ ...answer, token: 'new' });
  expect(mockCalls).toHaveLength(1);
  store.dispatch(userSignedOut());
});

test('a step that fails lets the answer pass', async () => {
  jest.spyOn(console, 'error').mockReturnValueOnce();
  jest.spyOn(mockCalls, 'push').mockImplementationOnce(() => {
    throw new Error('no such screen');
  });
  const { state } = await answerWith({ context: byDefault(next('/a')) });
  expect(mockCalls).toHaveLength(0);
  expect(state).toMatchObject({ status: 'fulfilled' });
});

test.each([
  ['is a check of the user', resetAuthenticationState()],
  ['ends the one that the session before has left open', setAuthenticationState('ROUTED_TO_MPIN')],
])('signing in %s', async (_, before) => {
  store.dispatch(before);
  await answerWith({ context: { type: 'LOGIN_V2' }, session: { isLoggedIn: true } });
  expect(store.getState().Auth.authenticationState).toBe('AUTHENTICATED');
});
