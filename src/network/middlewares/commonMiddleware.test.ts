import { commonMiddleware } from './commonMiddleware';

const SMS_PLAN = 'https://api.example/api/kv/1/upi/sms/v2/collect/metadata';

test.each([
  ['a refused request for the SMS plan is not passed on', SMS_PLAN, '{}', false],
  [
    'a request for the SMS plan that fails without a network is passed on',
    SMS_PLAN,
    'NO_INTERNET',
    true,
  ],
  ['any other refused call is passed on', 'https://api.example/1/user/state', '{}', true],
])('%s', (_, url, error, isPassedOn) => {
  const warn = jest.spyOn(console, 'warn').mockReturnValue();
  const next = jest.fn();
  const request = { url, headers: new Headers({ at: 'secret' }) };
  const rejected = {
    type: 'aapi/executeMutation/rejected',
    payload: { status: 'FETCH_ERROR', error },
    meta: { requestId: 'one', arg: {}, baseQueryMeta: { request } },
  };
  commonMiddleware({ dispatch: jest.fn(), getState: jest.fn() })(next)(rejected);
  expect(next.mock.calls).toEqual(isPassedOn ? [[rejected]] : []);
  expect(warn.mock.calls.flat().join('')).not.toContain('secret');
});
