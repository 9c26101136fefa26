import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { noteCaller } from '@/network/client/caller';
import type { Session, UserStateResponse } from '@/network/wire/session';
import { upcalls } from '@/platform/upcalls/upcalls';
import { deleteLPC } from '@/session/AuthSlice';
import { getSession } from '@/session/session';
import { mergeSession } from './korvelMiddleware';
import { landingOfUserState, type LandingConditions } from './landingOfUserState';

const held: Session = { isLoggedIn: true, isUPISessionActive: true, firstName: 'Asha', at: 'old' };
const same: Session = { isUPISessionActive: true, firstName: 'Asha' };

test.each<[string, Session | undefined, Partial<Session>]>([
  ['a missing session changes nothing', undefined, {}],
  ['the same values change nothing', same, {}],
  ['a new name replaces the old one', { ...same, firstName: 'Usha' }, { firstName: 'Usha' }],
  ['a missing name is removed', { isUPISessionActive: true }, { firstName: undefined }],
  [
    'the UPI session can end',
    { ...same, isUPISessionActive: false },
    { isUPISessionActive: false },
  ],
  ['tokens and the account id are ignored', { ...same, at: 'new', accountId: 'b' }, {}],
  [
    'a session with the policy "IGNORE" changes nothing',
    { upiSessionPolicy: 'IGNORE', firstName: 'Usha' },
    {},
  ],
  ['a missing UPI flag keeps its value', { firstName: 'Asha' }, {}],
  ['an invalid UPI flag keeps its value', { ...same, isUPISessionActive: null } as never, {}],
  ['a text in place of a session changes nothing', 'a text' as never, {}],
])('in an ordinary answer, %s', (_, answered, changes) => {
  const merged = mergeSession(held, answered);
  expect(merged).toEqual({ ...held, ...changes });
  expect(merged === held).toBe(Object.keys(changes).length === 0);
});

async function answer(
  SESSION: Session,
  header?: string,
  RESPONSE?: UserStateResponse,
  caller = noteCaller(),
) {
  return store.dispatch({
    type: 'aapi/executeMutation/fulfilled',
    payload: { SESSION, RESPONSE },
    meta: {
      requestId: 'one',
      requestStatus: 'fulfilled',
      arg: { endpointName: RESPONSE ? 'getUserState' : 'fetchPage', originalArgs: {} },
      baseQueryMeta: {
        caller,
        response: { status: 200, headers: new Headers({ 'x-k-action': header ?? '' }) },
      },
    },
  });
}

/** Waits for what the answers have started, and returns where the app should open. */
async function landing() {
  await new Promise((resolve) => setTimeout(resolve));
  return store.getState().Auth.landingPageAction;
}

const updateUPILiteDetails = jest.fn();
upcalls.register('updateUPILiteDetails', updateUPILiteDetails);

test('new tokens are not replaced by the old ones in an ordinary answer', async () => {
  await answer(held, 'ACK');
  const answers = [
    answer({ ...held, at: 'fresh' }, 'ACK'),
    answer({ isUPISessionActive: true, firstName: 'Usha', at: 'old' }),
  ];
  await Promise.all(answers);
  expect(getSession()).toEqual({ ...held, at: 'fresh', firstName: 'Usha' });
});

test.each([[undefined], ['ACK']])(
  'a late answer from before the activation of UPI doesn’t end it (%s)',
  async (header) => {
    const before = { ...held, isUPISessionActive: false };
    await answer(before, 'ACK');
    const caller = noteCaller();
    await answer({ ...before, isUPISessionActive: true });
    await answer({ ...before, firstName: 'Usha' }, header, undefined, caller);
    expect(getSession()).toMatchObject({ isUPISessionActive: true, firstName: 'Usha' });
  },
);

test.each([
  ['no login flag', { at: 'new' }],
  ['a login flag that is a text', { isLoggedIn: 'true', at: 'new' }],
  ['a token that is no text', { isLoggedIn: true, at: { text: 'new' } }],
  ['a text in place of its fields', 'a text'],
])('a complete session with %s is refused', async (_, session) => {
  await answer(held, 'ACK');
  await answer(session as Session, 'ACK');
  expect(getSession()).toEqual(held);
});

test('a signed-out user has no tokens, but can still be led to the login page', async () => {
  const nobody = { isLoggedIn: false, at: null, accountId: null } as unknown as Session;
  await answer(nobody, 'ACK');
  expect(getSession()).toEqual(nobody);
  await answer({}, undefined, { redirectAction: { type: 'NAVIGATION', url: '/login' } });
  expect((await landing())?.action?.url).toBe('/login');
});

test('the data of the previous user is deleted before the session of a new one is stored', async () => {
  const seen: unknown[] = [];
  upcalls.register('prepareForUser', async (accountId) => {
    seen.push([getSession()?.accountId, accountId]);
  });
  for (const accountId of ['asha', 'asha', 'kabir']) {
    await answer({ ...held, accountId }, 'ACK');
  }
  expect(seen.slice(-1)).toEqual([['asha', 'kabir']]);
  expect(seen).toHaveLength(2);
});

test('a late answer to the previous user, or to a signed-out one, changes nothing', async () => {
  const asha = { ...held, accountId: 'asha' };
  const nobody = { isLoggedIn: false };
  const kabir = { isLoggedIn: true, firstName: 'Kabir', at: 'of Kabir', accountId: 'kabir' };
  await answer(asha, 'ACK');
  const forAsha = noteCaller();
  await answer(nobody, 'ACK');
  expect(getSession()).toEqual(nobody);
  const forNobody = noteCaller();
  await answer(kabir, 'ACK');
  await answer(asha, undefined, undefined, forAsha);
  await answer(asha, 'ACK', undefined, forAsha);
  await answer(nobody, 'ACK', undefined, forNobody);
  expect(getSession()).toEqual(kabir);
});

test('a login takes nothing over from the session before it', async () => {
  await answer(held, 'ACK');
  const caller = noteCaller();
  await answer({ ...held, firstName: 'Usha' });
  const kabir = { isLoggedIn: true, firstName: 'Kabir', at: 'of Kabir', accountId: 'kabir' };
  const login = { actionResponseContext: { type: 'LOGIN_V2' } };
  await answer(kabir, undefined, login as UserStateResponse, caller);
  expect(getSession()).toEqual(kabir);
});

test.each<[string, Session]>([
  ['a logout', { isLoggedIn: false }],
  ['a token refresh', { ...held, accountId: 'asha', at: 'refreshed late' }],
])(
  'a late answer to %s in an earlier session does not replace the newer session',
  async (_, late) => {
    const newer = { ...held, accountId: 'asha', at: 'newer' };
    await answer({ ...newer, at: 'earlier' }, 'ACK');
    const earlier = noteCaller();
    await answer({ isLoggedIn: false }, 'ACK');
    await answer(newer, 'ACK');
    await answer(late, 'ACK', undefined, earlier);
    expect(getSession()).toEqual(newer);
  },
);

test('the page for a signed-out user is not opened once somebody has signed in', async () => {
  const nobody = { isLoggedIn: false };
  await answer(nobody, 'ACK');
  store.dispatch(deleteLPC());
  await Promise.all([
    answer({ ...held, accountId: 'kabir' }, 'ACK'),
    answer(nobody, undefined, { redirectAction: { type: 'NAVIGATION', url: '/login' } }),
  ]);
  expect(await landing()).toBeUndefined();
});

test.each([
  ['fail', () => Promise.reject(new Error('not started'))],
  ['never answer', () => new Promise<never>(() => undefined)],
])('the app opens even if analytics and the wallet %s', async (how, outcome) => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockReturnValue();
  const redirectAction = { type: 'NAVIGATION', url: `/${how}` };
  phone.answer('VurorovInsight', 'setUserProperties', outcome());
  updateUPILiteDetails.mockClear().mockImplementationOnce(outcome);
  void answer({ ...held, tracking: { firstName: 'Usha', lastName: null, city: 'Pune' } }, 'ACK', {
    redirectAction,
  });
  await jest.advanceTimersByTimeAsync(6_000);
  jest.useRealTimers();
  expect(phone.calls('MoEngageSdk', 'setUserAttribute').at(-1)?.args).toEqual([
    'USER_ATTRIBUTE_USER_FIRST_NAME',
    'Usha',
  ]);
  expect(updateUPILiteDetails).toHaveBeenCalledTimes(1);
  expect(store.getState().Auth.landingPageAction).toMatchObject({ action: redirectAction });
});

const upi = { isUPISessionActive: true, upiTabUrl: '/homepage' };

test.each<[string, object, LandingConditions, object]>([
  [
    'the home page',
    { url: '/homepage' },
    upi,
    { route: 'home', screenParams: { navigationAnimation: 'ANIMATE_FADE_IN' } },
  ],
  [
    'a page',
    { url: '/a', params: { mode: 'replace' } },
    upi,
    { action: { params: { mode: 'replace' } } },
  ],
  [
    'the page of a payment that another app has asked for',
    { url: '/a' },
    { entryType: 'INTENT_PAY' },
    { route: 'home', action: { params: { mode: 'clear' } } },
  ],
  [
    'the page of a deep link',
    { url: '/a' },
    { entryType: 'DEEPLINK' },
    { route: 'DeepLinkRoute', action: { params: {} } },
  ],
  [
    'the page of a deep link while the user enters an amount',
    { url: '/a' },
    { entryType: 'DEEPLINK', currentRoute: 'AmountInput' },
    { action: { params: { mode: 'persist_homepage' } } },
  ],
  [
    'the login page by a deep link while the user enters an amount',
    { url: '/login', params: { mode: 'clear' } },
    { entryType: 'DEEPLINK', currentRoute: 'AmountInput' },
    { action: { params: { mode: 'clear' } } },
  ],
  [
    'the end of a payment that another app has asked for',
    {
      type: 'CLIENT_INTENT_CLOSE',
      params: { action: { type: 'NAVIGATION' }, requestContext: { a: 1 }, pageTimeout: 0 },
    },
    {},
    {
      action: { type: 'NAVIGATION' },
      screenParams: {
        intentCloseData: { intentPayData: {}, intentClosePageTimeout: 3000 },
        requestContext: { a: 1 },
      },
    },
  ],
  [
    'the end of a payment that was asked for inside the app',
    {
      type: 'CLIENT_IN_APP_INTENT_CLOSE',
      params: { pageTimeout: 5, closeIntentData: { Status: 'S' } },
    },
    {},
    {
      screenParams: {
        intentCloseData: {
          intentPayData: { Status: 'S' },
          intentClosePageTimeout: 5,
          isInAppIntent: true,
        },
      },
    },
  ],
])('the user state can open %s', (_, redirect, conditions, landing) => {
  expect(landingOfUserState({ type: 'NAVIGATION', ...redirect }, conditions)).toMatchObject(
    landing,
  );
});
