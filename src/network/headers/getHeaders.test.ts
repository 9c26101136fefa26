import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { deleteCLStore, updateCLStore, type CLStore } from '@/npci/CLContextSlice';
import { updateUPILiteCLState } from '@/npci/UPILiteSlice';
import { holdPersistor } from '@/platform/storeRef';
import { updateSession } from '@/session/session';
import { getHeaders } from './getHeaders';

beforeEach(async () => {
  await phone.reset();
  store.dispatch(deleteCLStore());
  await store.dispatch(updateSession({ isLoggedIn: true, at: 'access' }));
});

async function headersOf(endpoint = 'apiCall', own = {}): Promise<Record<string, string>> {
  const headers = new Headers(own);
  await getHeaders(headers, { endpoint });
  return Object.fromEntries(headers.entries());
}

const wallet = { isSupported: true, isBound: true, isSyncRequired: false, upiLiteBalance: '' };

test('headers about the user and the device are added to those that a request already has', async () => {
  phone.modules.DeviceModule.change({
    sims: [{ name: 'जियो', number: '1', simSlotIndex: 0, ssid: 1 }],
  });
  phone.answer('DeviceModule', 'getUserAgent', 'Zoë – 1');
  const headers = await headersOf('apiCall', { 'Content-Type': 'text/own', at: '' });
  expect(headers).toMatchObject({
    'content-type': 'text/own',
    at: 'access',
    orbana_secure: 'true',
    'x-merchant-id': 'kavora',
    'x-user-agent': 'Zo%C3%AB %E2%80%93 1',
    'x-is-upi-lite-bound': 'false',
  });
  expect(headers['x-sims-info']).toContain('"name":"\\u091c');
  expect(JSON.parse(headers['x-sims-info'] ?? '')).toMatchObject([{ name: 'जियो' }]);
  expect(headers).not.toHaveProperty('x-upi-lite-balance');

  store.dispatch(updateUPILiteCLState({ header: wallet }));
  expect(await headersOf()).toMatchObject({
    'x-is-upi-lite-bound': 'true',
    'x-upi-lite-balance': '0',
  });
});

test('the first request waits for the stored wallet, but only for a second', async () => {
  jest.useFakeTimers();
  const readBack = Promise.withResolvers<void>();
  holdPersistor({ whenRestored: () => readBack.promise, isRestored: () => false });
  const late = headersOf();
  await jest.advanceTimersByTimeAsync(1000);
  expect(await late).toHaveProperty('x-is-upi-lite-bound');

  const inTime = headersOf();
  await jest.advanceTimersByTimeAsync(500);
  store.dispatch(updateUPILiteCLState({ header: { ...wallet, upiLiteBalance: '700' } }));
  readBack.resolve();
  expect(await inTime).toHaveProperty('x-upi-lite-balance', '700');
  jest.useRealTimers();
});

test('if some headers cannot be prepared, the others are still added', async () => {
  await store.dispatch(updateSession({ isUPISessionActive: true, at: 'access' }));
  phone.reject('DeviceModule', 'getUserAgent', new Error('no agent'));
  phone.reject('RiloUpiHandlerModule', 'getChallenge', new Error('no library'));
  const headers = await headersOf();
  expect(headers).toMatchObject({ at: 'access', 'x-is-upi-lite-bound': expect.anything() });
  expect(headers).not.toHaveProperty('x-user-agent');
  expect(phone.events).toContainEqual(
    expect.objectContaining({
      name: 'ERROR_PREPARING_HEADERS',
      attributes: expect.objectContaining({ errorMsg: expect.stringContaining('no library') }),
    }),
  );
});

describe('only the affected headers are missing if no reply comes from', () => {
  beforeEach(async () => {
    await store.dispatch(updateSession({ isUPISessionActive: true, at: 'access' }));
    jest.useFakeTimers();
  });
  afterEach(() => jest.useRealTimers());

  const silence = new Promise<never>(() => undefined);

  test.each<[string, () => void, Record<string, unknown>]>([
    [
      'the phone about its user agent',
      () => phone.answer('DeviceModule', 'getUserAgent', silence),
      { 'x-user-agent': undefined },
    ],
    [
      'the phone about its SIM cards',
      () => phone.answer('DeviceModule', 'getSimSlotInfo', silence),
      { 'x-sims-info': '[]' },
    ],
    [
      'the NPCI library',
      () => phone.answer('RiloUpiHandlerModule', 'getChallenge', silence),
      { 'x-npci-challenge-type': undefined, 'x-npci-token-challenge': undefined },
    ],
    ['the credential store', () => phone.answer('SecureStorage', 'get', silence), {}],
  ])('%s', async (_, silenceIt, own) => {
    const all = await headersOf();
    store.dispatch(deleteCLStore());
    silenceIt();
    const late = headersOf();
    await jest.advanceTimersByTimeAsync(5000);
    const challenge = { 'x-npci-token-challenge': expect.any(String) };
    expect({ ...(await late) }).toEqual({ ...all, ...challenge, ...own });
    expect(await headersOf()).toEqual({ ...all, ...challenge });
  });
});

const future = Date.now() + 60_000;
const token = { token: 'token', expiry: future };
const key = { key: 'key', expiry: future };
const challenge = { challenge: 'held', challengeType: 'rotate' };
const outdated = { expiry: 1 };

test.each<[string, CLStore, boolean, string, { asks?: string; hasToken?: string; key?: string }]>([
  [
    'a valid token and key are not requested again',
    { npciTokenStore: token, npciKeyStore: key },
    true,
    'apiCall',
    { hasToken: 'true' },
  ],
  ['a missing token and key are requested', {}, true, 'apiCall', { asks: 'initial', key: 'true' }],
  ['nothing is requested without a UPI session', {}, false, 'apiCall', {}],
  [
    'a pending challenge is sent again',
    { challenge, npciKeyStore: key },
    true,
    'apiCall',
    { asks: 'rotate' },
  ],
  [
    'an expired token and key are renewed',
    { npciTokenStore: { ...token, ...outdated }, npciKeyStore: { ...key, ...outdated } },
    false,
    'apiCall',
    { asks: 'rotate', hasToken: 'true', key: 'true' },
  ],
  [
    'the user-state call requests neither a token nor a key',
    { challenge, npciTokenStore: { ...token, ...outdated } },
    true,
    'getUserState',
    { hasToken: 'true' },
  ],
])('%s', async (_, held, isUPISessionActive, endpoint, expected) => {
  await store.dispatch(updateSession({ isUPISessionActive }));
  store.dispatch(updateCLStore(held));
  const headers = await headersOf(endpoint);
  expect({
    asks: headers['x-npci-challenge-type'],
    hasToken: headers['x-npci-token-present'],
    key: headers['x-npci-generate-key'],
  }).toEqual(expected);
  expect(Boolean(headers['x-npci-token-challenge'])).toBe(Boolean(expected.asks));
});

test('requests share one challenge, whether they are prepared at the same time or later', async () => {
  await store.dispatch(updateSession({ isUPISessionActive: true }));
  const together = await Promise.all([headersOf(), headersOf('fetchPage')]);
  const challenges = [...together, await headersOf()].map((sent) => sent['x-npci-token-challenge']);
  expect(new Set(challenges).size).toBe(1);
  expect(phone.calls('RiloUpiHandlerModule', 'getChallenge')).toHaveLength(1);
});
