import { holdStore } from '@/platform/storeRef';
import { loadAs } from '@/testing/phoneVariants';
import { sealSymmetric } from '../../../backend/encryption/symmetricForm';
import { dexcMiddleware } from './dexcMiddleware';

const accountId = '5f0c1c52-7a0e-4a8e-9a55-3d1c8f6b0001';
const record = { RESPONSE: { actionSuccess: true } };
const sealed = sealSymmetric(JSON.stringify(record), { accountId, offset: 5 });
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

holdStore({ getState: () => ({ Auth: { SESSION: { accountId } }, Device: {} }) } as never);
const next = jest.fn((action: unknown) => action);
const handle = dexcMiddleware({} as never)(next);

test('an answer in the symmetric form goes on as the record in it', async () => {
  const action = answer(marks, sealed);
  expect(await handle(action)).toEqual({ ...action, payload: record });
});

test.each([
  ['of another form', { ...marks, 'x-decx-type': 'OTHER' }, sealed],
  ['without an offset', { 'x-decx-type': 'SYM_DECXTKE' }, sealed],
  ['with a wrong offset', { ...marks, 'x-decx-offset': '4' }, sealed],
  ['that is damaged', marks, sealed.slice(8)],
  ['in plain', {}, record],
])('an answer %s goes on as it is', async (_, headers, payload) => {
  const action = answer(headers, payload);
  expect(await handle(action)).toBe(action);
});

test('any other action goes on at once, and on iOS every answer', () => {
  const action = { type: 'Auth/deleteLPC' };
  expect(handle(action)).toBe(action);

  const ios = loadAs('ios', () =>
    jest.requireActual<typeof import('./dexcMiddleware')>('./dexcMiddleware'),
  );
  const sealedAnswer = answer(marks, sealed);
  expect(ios.dexcMiddleware({} as never)(next)(sealedAnswer)).toBe(sealedAnswer);
});
