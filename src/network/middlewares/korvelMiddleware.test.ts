import { landingOfUserState, type LandingSetting } from './landingOfUserState';
import { mergeSession } from './mergeSession';

import { store } from '@/app/store/store';
import { phone } from '@/native/simulated/phone';
import { services } from '@/platform/services/services';
import { getSession } from '@/session/getSession';

import type { Session } from '@/network/wire/Session';
import type { UserStateResponse } from '@/network/wire/UserStateResponse';

const held: Session = { isLoggedIn: true, isUPISessionActive: true, firstName: 'Asha', at: 'old' };
const same: Session = { isUPISessionActive: true, firstName: 'Asha' };

test.each<[string, Session | undefined, Partial<Session>]>([
  ['no session', undefined, {}],
  ['the same', same, {}],
  ['another name', { ...same, firstName: 'Usha' }, { firstName: 'Usha' }],
  ['a removed name', { isUPISessionActive: true }, { firstName: undefined }],
  ['an ended UPI session', { ...same, isUPISessionActive: false }, { isUPISessionActive: false }],
  ['tokens', { ...same, at: 'new', accountId: 'b' }, {}],
  ['a frozen session', { upiSessionPolicy: 'IGNORE', firstName: 'Usha' }, {}],
])('an answer with %s', (_, answered, changes) => {
  const merged = mergeSession(held, answered);
  expect(merged).toEqual({ ...held, ...changes });
  expect(merged === held).toBe(Object.keys(changes).length === 0);
});

async function answer(
  SESSION: Session,
  header?: string,
  RESPONSE?: UserStateResponse,
  sentToken: string | null = getSession()?.at ?? null,
) {
  return store.dispatch({
    type: 'aapi/executeMutation/fulfilled',
    payload: { SESSION, RESPONSE },
    meta: {
      requestId: 'one',
      requestStatus: 'fulfilled',
      arg: { endpointName: RESPONSE ? 'getUserState' : 'fetchPage', originalArgs: {} },
      baseQueryMeta: {
        request: { url: '', headers: new Headers(sentToken ? { at: sentToken } : {}) },
        response: { status: 200, headers: new Headers({ 'x-k-action': header ?? '' }) },
      },
    },
  });
}

test('fresh tokens outlive an answer that was under way', async () => {
  await answer(held, 'ACK');
  const answers = [
    answer({ ...held, at: 'fresh' }, 'ACK'),
    answer({ isUPISessionActive: true, firstName: 'Usha', at: 'old' }),
  ];
  await Promise.all(answers);
  expect(getSession()).toEqual({ ...held, at: 'fresh', firstName: 'Usha' });
});

test('a late answer to the user before, or to nobody, changes nothing', async () => {
  const asha = { ...held, accountId: 'asha' };
  const nobody = { isLoggedIn: false };
  const kabir = { isLoggedIn: true, firstName: 'Kabir', at: 'of Kabir', accountId: 'kabir' };
  await answer(asha, 'ACK');
  await answer(nobody, 'ACK', undefined, asha.at);
  expect(getSession()).toEqual(nobody);
  await answer(kabir, 'ACK', undefined, null);
  await answer(asha, undefined, undefined, asha.at);
  await answer(asha, 'ACK', undefined, asha.at);
  await answer(nobody, 'ACK', undefined, null);
  expect(getSession()).toEqual(kabir);
});

test('the user state opens the app, even when analytics fail', async () => {
  jest.spyOn(console, 'error').mockReturnValueOnce();
  const setUserAttributes = jest.fn();
  const updateUPILiteDetails = jest.fn();
  services.register('setUserAttributes', setUserAttributes);
  services.register('updateUPILiteDetails', updateUPILiteDetails);
  phone.reject('VurorovInsight', 'setUserProperties', new Error('not started'));
  const redirectAction = { type: 'NAVIGATION', url: '/a' };
  await answer({ ...held, tracking: { city: 'Pune', age: null } }, 'ACK', { redirectAction });
  expect(setUserAttributes).toHaveBeenCalledWith({ city: 'Pune' });
  expect(updateUPILiteDetails).toHaveBeenCalledTimes(1);
  expect(store.getState().Auth.landingPageAction).toMatchObject({ action: redirectAction });
});

const upi = { isUPISessionActive: true, upiTabUrl: '/homepage' };

test.each<[string, object, LandingSetting, object]>([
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
    'an intent',
    { url: '/a' },
    { entryType: 'INTENT_PAY' },
    { route: 'home', action: { params: { mode: 'clear' } } },
  ],
  [
    'a deep link',
    { url: '/a' },
    { entryType: 'DEEPLINK' },
    { route: 'DeepLinkRoute', action: { params: {} } },
  ],
  [
    'a deep link over an amount',
    { url: '/a' },
    { entryType: 'DEEPLINK', currentRoute: 'AmountInput' },
    { action: { params: { mode: 'clear' } } },
  ],
  [
    'the end of an intent',
    {
      type: 'CLIENT_INTENT_CLOSE',
      params: { action: { type: 'NAVIGATION' }, requestContext: { a: 1 } },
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
    'the end of an intent inside the app',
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
])('the user state leads to %s', (_, redirect, setting, landing) => {
  expect(landingOfUserState({ type: 'NAVIGATION', ...redirect }, setting)).toMatchObject(landing);
});
