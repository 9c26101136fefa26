import { configureStore, Tuple, type Middleware } from '@reduxjs/toolkit';
import type { ChallengeAnswer } from '@/native/contracts/npciLibrary';
import { nativeModule } from '@/native/nativeModule';
import { phone } from '@/native/simulated/phone';
import { CLContextSlice, deleteCLStore, updateCLStore } from '@/npci/CLContextSlice';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { secureStore } from '@/platform/storage/secureStore';
import { holdStore } from '@/platform/storeRef';
import { apiResult } from './apiResult';
import { upiMiddleware } from './upiMiddleware';

const passedOn = jest.fn();
let user: string;

function start() {
  /** Stands for the later middlewares. */
  const later: Middleware = (api) => (next) => (action) => {
    if (apiResult(action)) {
      passedOn(api.getState().CLStore.clStore);
    }
    return next(action);
  };
  const store = configureStore({
    reducer: {
      CLStore: CLContextSlice.reducer,
      Device: () => ({}),
      Auth: () => ({ SESSION: { accountId: user } }),
    },
    middleware: () => new Tuple(upiMiddleware, later),
  });
  holdStore(store as never);
  const held = () => store.getState().CLStore.clStore;
  /** The returned promise resolves when the answer has passed all middlewares. */
  const publish = (headers: HeadersInit, sent: HeadersInit = {}, status = 'fulfilled'): unknown =>
    store.dispatch({
      type: `aapi/executeMutation/${status}`,
      payload: {},
      meta: {
        requestId: 'r',
        requestStatus: status,
        arg: { endpointName: 'fetchPage' },
        baseQueryMeta: {
          request: { url: '', headers: new Headers(sent) },
          response: { status: 200, headers: new Headers(headers) },
        },
      },
    });
  return { store, held, publish };
}

beforeEach(async () => {
  await phone.reset();
  passedOn.mockReset();
  user = 'Asha';
});
afterEach(() => jest.useRealTimers());

const silence = new Promise<never>(() => undefined);

const reported = () =>
  phone.events.filter(({ service }) => service === 'NewRelicAgent').map(({ name }) => name);
const secretsOf = async () => (await secureStore.services()).toSorted();

async function ask() {
  const asked = await RiloUpiHandler.getChallengeFromCL('initial');
  // The stored copy of the old token is deleted in the background.
  await new Promise((resolve) => setTimeout(resolve));
  phone.events.length = 0;
  const challenge = asked?.challenge ?? '';
  const token = `token-${challenge}`;
  return {
    sent: { 'x-npci-token-challenge': challenge },
    challenge,
    token,
    answer: {
      'x-npci-token': token,
      'x-npci-token-expiry': '2000',
      'x-npci-mobile-number': '9000000001',
    },
  };
}

const newKey = { 'x-npci-key': 'k', 'x-npci-key-expiry': '3000' };

test('a token and a key are registered and stored before the answer is passed on', async () => {
  const { held, publish } = start();
  const { answer, token } = await ask();
  await publish({ ...answer, ...newKey });
  const expected = {
    npciTokenStore: { token, expiry: 2000 },
    npciKeyStore: { key: 'k', expiry: 3000 },
  };
  expect(passedOn.mock.calls).toEqual([[expected]]);
  expect(held()).toEqual(expected);
  expect(await secretsOf()).toEqual(['upi_key', 'upi_token']);
  expect(reported()).toEqual([
    'UPI_TOKEN_IN_HEADERS',
    'REGISTER_APP_INIT',
    'REGISTER_APP_SUCCESS',
    'REGISTER_UPI_KEY',
  ]);
  const keyFlags = () => phone.events.at(-1)?.attributes;
  expect(keyFlags()).toMatchObject({ npciKeyExisted: false, isUPIKeySameAsBefore: false });
  await publish({ ...newKey, 'x-npci-key-expiry': '4000' });
  expect(keyFlags()).toMatchObject({ npciKeyExisted: true, isUPIKeySameAsBefore: true });
  expect(held()?.npciKeyStore?.expiry).toBe(4000);
  expect(JSON.stringify(phone.events)).not.toContain(token);
});

test.each([
  ['the server refuses the challenge', { 'x-npci-token-generation-errored': 'INVALID' }, 'server'],
  ['the library refuses the token', { 'x-npci-token': 'foreign' }, 'library'],
])('if %s, the app creates a new challenge and keeps the new key', async (_, refusal, by) => {
  const { store, held, publish } = start();
  const { answer, challenge, sent } = await ask();
  store.dispatch(updateCLStore({ npciTokenStore: { token: 'old', expiry: 1 } }));
  await publish({ ...answer, ...refusal, ...newKey }, sent);
  const renewed = held();
  expect(renewed).toEqual({
    challenge: { challenge: expect.any(String), challengeType: 'initial' },
    npciKeyStore: { key: 'k', expiry: 3000 },
  });
  expect(renewed?.challenge?.challenge).not.toBe(challenge);
  expect(reported()).toContain(
    by === 'server' ? 'NPCI_TOKEN_GENERATION_ERRORED' : 'REGISTER_APP_FAILED',
  );

  // The refusal of another call with the same challenge doesn't replace the new one.
  await publish({ ...answer, ...refusal }, sent);
  expect(held()?.challenge).toEqual(renewed?.challenge);
});

test('a token that arrives twice is kept, although the library accepts it only once', async () => {
  const { held, publish } = start();
  const { answer, sent, token } = await ask();
  phone.answer('RiloUpiHandlerModule', 'registerApp', true);
  phone.answer('RiloUpiHandlerModule', 'registerApp', false);
  phone.delay('SecureStorage', 'set', 20);
  await Promise.all([publish(answer, sent), publish(answer, sent)]);
  expect(held()).toEqual({ npciTokenStore: { token, expiry: 2000 } });
  expect(phone.calls('RiloUpiHandlerModule', 'getChallenge')).toHaveLength(1);
});

test.each<[string, Record<string, string>, string[]]>([
  ['no expiry', { 'x-npci-token-expiry': '' }, ['UPI_TOKEN_IN_HEADERS']],
  ['the expiry 0', { 'x-npci-token-expiry': '0' }, ['UPI_TOKEN_IN_HEADERS']],
  ['no mobile number', { 'x-npci-mobile-number': '' }, ['UPI_TOKEN_IN_HEADERS']],
  ['no token', { 'x-npci-token': '' }, []],
])('nothing is registered if an answer has %s', async (_, change, events) => {
  const { held, publish } = start();
  const { answer, challenge } = await ask();
  await publish({ ...answer, ...change });
  expect(held()).toEqual({ challenge: { challenge, challengeType: 'initial' } });
  expect(reported()).toEqual(events);
});

test('if the library fails, the key is still stored and the answer passed on', async () => {
  const { held, publish } = start();
  const { answer } = await ask();
  phone.reject('RiloUpiHandlerModule', 'registerApp', new Error('unbound'));
  await publish({ ...answer, ...newKey });
  expect(held()?.npciKeyStore?.key).toBe('k');
  expect(passedOn).toHaveBeenCalledTimes(1);
});

test('if the library does not reply, answers wait for a few seconds, and the next token is still registered', async () => {
  const { held, publish } = start();
  const { answer, token } = await ask();
  jest.useFakeTimers();
  phone.answer('RiloUpiHandlerModule', 'registerApp', silence);
  const answers = [publish({ ...answer, ...newKey }), publish(answer)];
  await jest.advanceTimersByTimeAsync(5000);
  await Promise.all(answers);
  expect(passedOn).toHaveBeenCalledTimes(2);
  expect(held()).toMatchObject({ npciTokenStore: { token }, npciKeyStore: { key: 'k' } });
});

test('the credentials of a user who has signed out meanwhile are not stored for the next user', async () => {
  const { store, held, publish } = start();
  const { answer } = await ask();
  phone.delay('RiloUpiHandlerModule', 'registerApp', 20);
  const taken = publish({ ...answer, ...newKey });
  user = 'Kabir';
  store.dispatch(deleteCLStore());
  await taken;
  expect(held()).toBeUndefined();
  expect(await secretsOf()).toEqual([]);
});

test('failed calls, and answers without credentials, are passed on synchronously', async () => {
  const { publish } = start();
  const { answer } = await ask();
  void publish({});
  void publish(answer, {}, 'rejected');
  expect(passedOn).toHaveBeenCalledTimes(2);
  expect(reported()).toEqual([]);
});

describe('challenges', () => {
  test('are shared by simultaneous callers, and replace the current token', async () => {
    const { store, held } = start();
    store.dispatch(updateCLStore({ npciTokenStore: { token: 'old', expiry: 1 } }));
    const [first, second] = await Promise.all([ask(), ask()]);
    expect(second.challenge).toBe(first.challenge);
    expect(phone.calls('RiloUpiHandlerModule', 'getChallenge')).toHaveLength(1);
    expect(held()).toEqual({
      challenge: { challenge: first.challenge, challengeType: 'initial' },
    });
    expect((await ask()).challenge).not.toBe(first.challenge);
  });

  test('that arrive late are still used, unless a newer one was requested', async () => {
    const { held } = start();
    const late = (clChallenge: string) =>
      new Promise<ChallengeAnswer>((resolve) => {
        setTimeout(resolve, 7000, { challengeGenerated: true, clChallenge, clChallengeType: 'x' });
      });
    jest.useFakeTimers();
    phone.answer('RiloUpiHandlerModule', 'getChallenge', late('li\nne\n'));
    const first = RiloUpiHandler.getChallengeFromCL('initial');
    await jest.advanceTimersByTimeAsync(5000);
    expect(await first).toBeUndefined();
    await jest.advanceTimersByTimeAsync(2000);
    expect(held()?.challenge?.challenge).toBe('line');

    phone.answer('RiloUpiHandlerModule', 'getChallenge', late('outdated'));
    void RiloUpiHandler.getChallengeFromCL('initial');
    await jest.advanceTimersByTimeAsync(5000);
    const next = await RiloUpiHandler.getChallengeFromCL('initial');
    await jest.advanceTimersByTimeAsync(2000);
    expect(held()?.challenge).toEqual(next);
  });

  test('that cannot be created leave neither a challenge nor a token', async () => {
    const { store, held } = start();
    await ask();
    store.dispatch(updateCLStore({ npciTokenStore: { token: 'old', expiry: 1 } }));
    phone.answer('RiloUpiHandlerModule', 'getChallenge', {
      challengeGenerated: false,
      clChallenge: '',
      clChallengeType: 'rotate',
    });
    expect(await RiloUpiHandler.getChallengeFromCL('rotate')).toBeUndefined();
    expect(held()).toEqual({});
    expect(reported()).toContain('GENERATE_CHALLENGE_FAILURE');
    phone.reject('RiloUpiHandlerModule', 'getChallenge', new Error('unbound'));
    await expect(RiloUpiHandler.getChallengeFromCL('rotate')).rejects.toThrow('unbound');
    expect(await nativeModule('RiloUpiHandlerModule').getChallenge('rotate')).toBeTruthy();
    expect(await RiloUpiHandler.getChallengeFromCL('rotate')).toBeTruthy();
  });
});
