/*
 * Calls the account actions straight from `actionSources`, with a hand-made call instead of a
 * request. The actions change the user's records in place, so every test starts from a new state
 * and its first user. Changing a PIN takes two calls: the first answer holds a transaction id and
 * a follow-up action, and the second call sends that action back with the credential.
 */
import { createHash } from 'node:crypto';
import type { ActionResponse, ActionResponseContext } from '@/network/wire/answer';
import type { ActionSource } from '../answers/sources';
import { createState, type BackendState } from '../BackendState';
import type { User } from '../session/users';
import { actionSources } from './index';

let state: BackendState;
let asha: User;
beforeEach(() => {
  state = createState();
  [asha] = state.users as [User];
});

function answerOf(type: string, params: object): ActionResponse {
  const { answer } = actionSources.get(type) as ActionSource & { answer: (call: object) => never };
  return answer({ state, user: asha, origin: '', params: { type, ...params } });
}

const linked = () =>
  asha.records.bankAccounts
    .filter(({ changing }) => changing.linked)
    .map(({ changing }) => changing.bankAccountUniqueId);

const ASKS = '/upi/onboard/linked_bank';
const SETS_PIN = '/upi/onboard/set_pin';
const DONE = '/upi/onboard/upi_accounts';

// `added` lists only ids that became linked. B9 is a new account, numbered one above the highest
// existing id, whereas B7 is an existing account that gets linked again. A linked account without
// a UPI PIN skips the question and goes straight to setting one.
test.each<[bank: string, params: object, next: string, added: string[]]>([
  ['a new bank', { bankCode: '607485' }, DONE, ['B9']],
  ['a bank where only a credit card is linked', { bankCode: '508534' }, DONE, ['B9']],
  ['a bank whose account isn’t linked any more', { bankCode: '508500' }, DONE, ['B7']],
  ['a linked bank', { bankCode: '607152' }, ASKS, []],
  ['a linked bank, after the question', { bankCode: '607152', isAnother: true }, DONE, ['B9']],
  ['a linked bank that still lacks a UPI PIN', { bankCode: '508532' }, SETS_PIN, []],
])('linking an account at %s', (_, params, next, added) => {
  const before = linked();
  const { action } = answerOf('DEV__LINK_ACCOUNT', params).actionResponseContext ?? {};
  expect(action?.url).toBe(next);
  expect(linked().filter((id) => !before.includes(id))).toEqual(added);
});

test.each([
  ['123456', '123456', { action: { url: '/upi/onboard/account_ready' } }],
  ['654321', '123456', { toastMessage: 'Wrong UPI PIN' }],
  ['123456', '654321', { toastMessage: 'Your bank didn’t accept the new UPI PIN' }],
])('changing the UPI PIN %s to %s', (oldPin, newPin, answer) => {
  const started = answerOf('KVUPI__BANK_ACCOUNT_CHANGE_PIN_INIT', { bankAccountUniqueId: 'B2' });
  const { clLibraryAction, postExecuteAction } =
    started.actionResponseContext as ActionResponseContext<'KVUPI__CL_ACTION'>;
  const { payerAccount, txnId = [] } = clLibraryAction?.params?.credDetails ?? {};
  expect(payerAccount).toBe('HDFC Bank XX1002');
  // The credential is one SHA-256 digest per PIN, old before new, each over the transaction id, a
  // space and the PIN. It therefore fits this transaction only.
  const credBlock = [oldPin, newPin]
    .map((pin) => createHash('sha256').update(`${txnId[0]} ${pin}`).digest('hex'))
    .join(' ');
  const { type = '', params } = postExecuteAction ?? {};
  expect(answerOf(type, { ...params, credBlock }).actionResponseContext).toMatchObject(answer);
});
