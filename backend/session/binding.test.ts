import { createBank } from '../ledger/bank.ts';
import {
  POLLS_UNTIL_SMS_ARRIVES,
  beginBinding,
  BINDING_RECEIVER,
  bindingCode,
  cancelBinding,
  pollBinding,
  sendSms,
  type BindingMode,
  type BindingPoll,
  type BindingStatus,
} from './binding.ts';
import { createNewUser } from './users.ts';

const OWN = '+919876543210';
const OTHER = '918765432109';
const { code: otp, senderId } = bindingCode;

interface Example {
  phoneNumbers?: string[];
  from?: string;
  to?: string;
  mode?: BindingMode;
  told?: BindingPoll;
}

/** Has a phone send its binding SMS, and ask for its status until the SMS has arrived. */
function bind({ phoneNumbers = [OWN, OTHER], from = OWN, to, mode, told }: Example = {}) {
  const state = { bindings: new Map(), bindingMode: mode ?? 'WORKS' };
  const user = createNewUser(createBank(), '9876543210');
  const id = beginBinding(state, user, phoneNumbers, 'Airtel');
  sendSms(state, { from, to: to ?? BINDING_RECEIVER, text: `KVB ${id}` });
  const ask = () => pollBinding(state, user, { id, ...told });
  const statuses = Array.from({ length: POLLS_UNTIL_SMS_ARRIVES }, ask);
  return { state, user, id, early: statuses.slice(0, -1), status: statuses.at(-1) };
}

test.each<[string, Example, BindingStatus]>([
  ['the SIM card with the user’s number binds the phone', {}, 'BOUND'],
  ['another SIM card is refused if the phone has the right one', { from: OTHER }, 'WRONG_SIM'],
  [
    'any SIM card will do if the phone doesn’t have the user’s number',
    { phoneNumbers: [OTHER], from: OTHER },
    'BOUND',
  ],
  [
    'any SIM card will do if the phone reports no numbers',
    { phoneNumbers: [], from: OTHER },
    'BOUND',
  ],
  ['an SMS to another number doesn’t bind the phone', { to: '9000000001' }, 'WAITING'],
  ['a phone goes on waiting while the server never decides', { mode: 'NEVER_ENDS' }, 'WAITING'],
  [
    'a phone goes on waiting until it has sent the code back',
    { mode: 'WAITS_FOR_CODE' },
    'WAITING',
  ],
  [
    'a code from another sender is not accepted',
    { mode: 'WAITS_FOR_CODE', told: { otp, senderId: 'X' } },
    'WAITING',
  ],
  [
    'a phone that sends back the code and its sender is bound',
    { mode: 'WAITS_FOR_CODE', told: { otp, senderId } },
    'BOUND',
  ],
])('%s', (_, example, expected) => {
  const { early, status, user } = bind(example);
  expect(new Set(early)).toEqual(new Set(['WAITING']));
  expect(status).toBe(expected);
  expect([user.isUPISessionActive, user.simName]).toEqual(
    expected === 'BOUND' ? [true, 'Airtel'] : [false, undefined],
  );
});

test('another user can neither follow nor cancel the binding of a phone', () => {
  const { state, user, id } = bind();
  const other = createNewUser(createBank(), '9876543211');
  expect(pollBinding(state, other, { id })).toBe('WAITING');
  cancelBinding(state, other, id);
  expect(user.isUPISessionActive).toBe(true);
});

test('a phone that gives up is not bound, even if the server has already bound it', () => {
  const { state, user, id } = bind();
  cancelBinding(state, user, id);
  expect(user.isUPISessionActive).toBe(false);
  expect(pollBinding(state, user, { id })).toBe('WAITING');
});
