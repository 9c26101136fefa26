/*
 * Checks the symmetric encryption at three levels: how the key is built, whether app and backend
 * understand each other, and what the middleware does with answers. Both sides must arrive at the
 * same key from account id, app hash and offset, so a difference in one of them makes decryption
 * fail. Failures are expected to show as null from the convertor and as an unchanged action from
 * the middleware.
 */
import { phone } from '@/native/simulated/phone';
import { holdStore } from '@/platform/storeRef';
import { loadAs } from '@/testing/phoneVariants';
import { openSymmetric, sealSymmetric } from '../../../backend/encryption/symmetricForm';
import { DEXCConvertor, dexcMiddleware } from './symmetricForm';

/** An account id of the minimum length for a key. */
const accountId = '5f0c1c52-7a0e-4a8e-9a55-3d1c8f6b000';
const text = JSON.stringify({ note: 'Chai ₹20, मुंबई 😀' });

function signInAs(SESSION: { accountId?: string }): void {
  holdStore({ getState: () => ({ Auth: { SESSION }, Device: {} }) } as never);
}

// The reset comes first because some tests below change the app hash or its answer, which would
// otherwise carry over.
beforeEach(async () => {
  await phone.reset();
  signInAs({ accountId });
});

test.each([
  [3, 'abcdefghijk', 'a..b..c..d..e..f..g..h..i..j..k.'],
  [5, 'abc', 'a....b....c.....................'],
  [8, 'abcdefghijk', 'a.......b.......c.......d.......'],
])(
  'with the offset %i, the characters of %p are spread over the key',
  (offset, randomizer, key) => {
    // The key skips the first three characters, so 32 dots remain to be written over.
    const base = `123${'.'.repeat(32)}`;
    expect(atob(DEXCConvertor.dexcCompilerParamGenerator(base, randomizer, offset))).toBe(key);
  },
);

test('the backend and the app can decrypt what the other has encrypted', async () => {
  const { dexcString = '', dexcOffset = 0 } = (await DEXCConvertor.dexcCompiler(text)) ?? {};
  expect(openSymmetric(dexcString, { accountId, offset: dexcOffset })).toBe(text);

  const answer = sealSymmetric(text, { accountId, offset: 8 }).replace(/.{20}/g, '$&\r\n');
  expect(await DEXCConvertor.dexcDecompiler(answer, 8)).toEqual(JSON.parse(text));
  // A wrong offset gives another key, and the garbage it yields fails at the padding, as UTF-8 or
  // as JSON.
  expect(await DEXCConvertor.dexcDecompiler(answer, 7)).toBeNull();
});

test.each([{}, { accountId: accountId.slice(1) }])(
  'nothing is encrypted for a user with the session %p',
  async (session) => {
    signInAs(session);
    expect(await DEXCConvertor.dexcCompiler(text)).toBeNull();
  },
);

test('nothing is encrypted if the phone has no app hash', async () => {
  phone.modules.OTPCaptureModule.change({ appHashes: [] });
  expect(await DEXCConvertor.dexcCompiler(text)).toBeNull();
});

test('nothing is encrypted if the phone does not return the app hash within a second', async () => {
  jest.useFakeTimers();
  // This promise never settles, so only the time limit can end the wait.
  phone.answer('OTPCaptureModule', 'getAppHash', new Promise(() => undefined));
  const compiled = DEXCConvertor.dexcCompiler(text);
  // The async variant also lets promises proceed, which the code needs to get as far as starting
  // its timer.
  await jest.advanceTimersByTimeAsync(1000);
  expect(await compiled).toBeNull();
  jest.useRealTimers();
});

const record = { RESPONSE: { actionSuccess: true } };
const sealed = sealSymmetric(JSON.stringify(record), { accountId, offset: 5 });
/**
 * The offset here must equal the one used for sealing, since the middleware takes it from the
 * header.
 */
const marks = { 'x-decx-type': 'SYM_DECXTKE', 'x-decx-offset': '5' };

function answer(headers: Record<string, string>, payload: unknown) {
  return {
    type: 'aapi/executeMutation/fulfilled',
    payload,
    meta: {
      requestId: 'r1',
      requestStatus: 'fulfilled',
      arg: { endpointName: 'apiCall', originalArgs: {} },
      baseQueryMeta: { response: { status: 200, headers: new Headers(headers) } },
    },
  };
}

/**
 * It returns what it gets, so the result of handle shows which action was passed on.
 */
const next = jest.fn((action: unknown) => action);
const handle = dexcMiddleware({} as never)(next);

test('an encrypted answer is passed on decrypted', async () => {
  const action = answer(marks, sealed);
  expect(await handle(action)).toEqual({ ...action, payload: record });
});

// The first two cases and the last are never decrypted; the other two are tried and fail. Cutting
// 8 Base64 characters removes 6 of 64 bytes, which leaves 42 after the vector, not a multiple of
// the 16-byte block.
test.each([
  ['in another encryption', { ...marks, 'x-decx-type': 'OTHER' }, sealed],
  ['without an offset', { 'x-decx-type': 'SYM_DECXTKE' }, sealed],
  ['with a wrong offset', { ...marks, 'x-decx-offset': '4' }, sealed],
  ['that is incomplete', marks, sealed.slice(8)],
  ['that is not encrypted', {}, record],
])('an answer %s is passed on unchanged', async (_, headers, payload) => {
  const action = answer(headers, payload);
  expect(await handle(action)).toBe(action);
});

// Nothing is awaited here: a promise in place of the action would fail the comparison.
test('other actions are passed on at once, and so are all answers on iOS', () => {
  const action = { type: 'Auth/deleteLPC' };
  expect(handle(action)).toBe(action);

  // The platform is read from an imported constant, so the module is loaded again for iOS.
  const ios = loadAs('ios', () =>
    jest.requireActual<typeof import('./symmetricForm')>('./symmetricForm'),
  );
  const sealedAnswer = answer(marks, sealed);
  expect(ios.dexcMiddleware({} as never)(next)(sealedAnswer)).toBe(sealedAnswer);
});
