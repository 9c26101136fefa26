import { createBank } from '../ledger/bank.ts';
import {
  ARRIVES_WITH_QUESTION,
  beginBinding,
  BINDING_RECEIVER,
  bindingCode,
  endBinding,
  followBinding,
  sendSms,
  type BindingMode,
  type BindingQuestion,
  type BindingStanding,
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
  told?: BindingQuestion;
}

/** A phone sends its message, and asks until it has arrived. */
function bind({ phoneNumbers = [OWN, OTHER], from = OWN, to, mode, told }: Example = {}) {
  const state = { bindings: new Map(), bindingMode: mode ?? 'WORKS' };
  const user = createNewUser(createBank(), '9876543210');
  const id = beginBinding(state, user, phoneNumbers);
  sendSms(state, { from, to: to ?? BINDING_RECEIVER, text: `KVB ${id}` });
  const ask = () => followBinding(state, user, { id, ...told });
  const standings = Array.from({ length: ARRIVES_WITH_QUESTION }, ask);
  return { state, user, id, early: standings.slice(0, -1), standing: standings.at(-1) };
}

test.each<[string, Example, BindingStanding]>([
  ['the SIM card with the user’s number', {}, 'BOUND'],
  ['the other one', { from: OTHER }, 'WRONG_SIM'],
  ['any card of a phone without that number', { phoneNumbers: [OTHER], from: OTHER }, 'BOUND'],
  ['a phone that tells no numbers', { phoneNumbers: [], from: OTHER }, 'BOUND'],
  ['a message to somebody else', { to: '9000000001' }, 'WAITING'],
  ['a server that never ends', { mode: 'NEVER_ENDS' }, 'WAITING'],
  ['a code that is not sent back', { mode: 'WAITS_FOR_CODE' }, 'WAITING'],
  ['a code from elsewhere', { mode: 'WAITS_FOR_CODE', told: { otp, senderId: 'X' } }, 'WAITING'],
  ['the code and its sender', { mode: 'WAITS_FOR_CODE', told: { otp, senderId } }, 'BOUND'],
])('%s', (_, example, expected) => {
  const { early, standing, user } = bind(example);
  expect(new Set(early)).toEqual(new Set(['WAITING']));
  expect(standing).toBe(expected);
  expect(user.isUPISessionActive).toBe(expected === 'BOUND');
});

test('only the phone’s own user may follow its binding or end it', () => {
  const { state, user, id } = bind();
  const other = createNewUser(createBank(), '9876543211');
  expect(followBinding(state, other, { id })).toBe('WAITING');
  endBinding(state, other, id);
  expect(user.isUPISessionActive).toBe(true);
});

test('a phone that gives up is not bound, even when the server was done', () => {
  const { state, user, id } = bind();
  endBinding(state, user, id);
  expect(user.isUPISessionActive).toBe(false);
  expect(followBinding(state, user, { id })).toBe('WAITING');
});
