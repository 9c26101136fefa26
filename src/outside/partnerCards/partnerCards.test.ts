/*
 * Tests the partner's cards against a simulated phone and a scripted backend. Opening the
 * partner's screens makes the simulated partner ask who the user is. The module answers through
 * the backend, and `greeting` shows what the partner made of that answer. Further tests cover the
 * close callback, the text that fills in a form, and where card details may end up.
 */
import { waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import type { Action } from '@/network/wire/action';
import { updateSession, userSignedOut } from '@/session/session';
import { serveScripts, type ScriptedAnswer } from '@/testing/testServers';
import { cardFormText, copyCardDetailUpswing } from './cardDetails';
import './register';
import { Upswing } from './Upswing';

jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

const { UpswingSdkModule } = phone.modules;
const server = serveScripts();

const greeting = () => UpswingSdkModule.state.page?.greeting;
const signIn = (accountId: string) =>
  store.dispatch(updateSession({ isLoggedIn: true, accountId, at: accountId }));

// The handshake reads the account from the session, so a user must be signed in before each test.
beforeEach(async () => {
  await phone.reset();
  await signIn('asha-id');
});

const introduction = (ici: string, gst = 'g1', type = 'KVCBC__UPSWING_INVOKE_SDK') => ({
  body: { RESPONSE: { actionSuccess: true, actionResponseContext: { type, ici, gst } } },
});

// Success needs the right context type and two values that aren't empty. In the second row `gst`
// is '', so `listen` reports a failure although `ici` is there.
test.each<[string, string, ScriptedAnswer]>([
  ['both values', 'Signed in: Asha', introduction('Asha')],
  ['one value', 'Could not sign in', introduction('Asha', '')],
  ['another type', 'Could not sign in', introduction('Asha', 'g1', 'CUSTOMER')],
  ['nothing', 'Could not sign in', { body: {} }],
  ['a refusal', 'Could not sign in', { status: 500 }],
])('if the backend answers with %s, the partner says “%s”', async (_, says, answer) => {
  server.script([answer]);
  Upswing.invoke();
  await waitFor(() => expect(greeting()).toBe(says));
  expect(JSON.parse(server.requests[0]?.body ?? '')).toEqual({
    actionRequestContext: { type: 'KVCBC__UPSWING_CUSTOMER_HANDSHAKE', pci: 'asha-id' },
  });
  // One call opens the partner's screens. The other is the only answer to the partner's question.
  expect(phone.calls('UpswingSdkModule')).toHaveLength(2);
});

test.each([
  ['an introduction', introduction('Asha')],
  ['a refusal', { status: 500 }],
])('%s that arrives after its user has signed out does not reach the partner', async (_, late) => {
  // The function passed to `new Promise` runs at once, so `send` already resolves `after` when the
  // script is set. Until `send` is called, the backend holds back its first answer.
  let send = () => {};
  const after = new Promise<void>((resolve) => (send = resolve));
  server.script([{ ...late, after }, introduction('Kabir')]);
  Upswing.invoke();
  await waitFor(() => expect(server.requests).toHaveLength(1));
  // The user changes while the first request is still open. Kabir is signed in before the answer
  // comes, so an answer passed on by mistake would be applied to him.
  store.dispatch(userSignedOut());
  Upswing.logout();
  await signIn('kabir-id');
  send();
  // The expected result is that nothing changes, so there is no event to wait for. The pause gives
  // the late answer time to arrive.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(greeting()).toBe('Signing in');
  Upswing.invoke();
  await waitFor(() => expect(greeting()).toBe('Signed in: Kabir'));
});

test('the callback runs whenever the partner’s screens close, until the user signs out', async () => {
  UpswingSdkModule.change({ user: 'Asha' });
  const onClose = jest.fn();
  const openAndClose = async (given?: () => void) => {
    Upswing.invoke(given);
    await waitFor(() => expect(greeting()).toBeDefined());
    phone.pressBack();
  };
  await openAndClose(onClose);
  // Opening without a callback keeps the earlier one, so `onClose` runs a second time. After
  // `logout` has cleared it, a third closing leaves the count at 2.
  await openAndClose();
  expect(onClose).toHaveBeenCalledTimes(2);
  Upswing.logout();
  await openAndClose();
  expect(onClose).toHaveBeenCalledTimes(2);
});

const NUMBER = '6521000000002003';
const fill = (params: object, type = 'CLIENT_COPY_AND_CLEAR_CLIPBOARD') =>
  ({ type, params }) as Action;
const both = { cardNumber: '', cardExpiry: '' };

// The details are split at '#', and '1228' becomes '12/28'. Only the names in the callback's
// parameters appear, in their order: `cvv` is unknown and stays empty, and without a callback the
// text is empty. The prefix `initForm###` depends on the callback's type.
test.each<[string, Action | undefined, string]>([
  [`${NUMBER}#1228`, fill(both), `initForm###cardNumber=${NUMBER}&cardExpiry=12/28`],
  [`${NUMBER}#12/28`, fill({ cardExpiry: 'any' }), 'initForm###cardExpiry=12/28'],
  [NUMBER, fill(both), `initForm###cardNumber=${NUMBER}&cardExpiry=`],
  [
    `${NUMBER}#1228`,
    fill({ cvv: '', ...both }, 'OTHER'),
    `cvv=&cardNumber=${NUMBER}&cardExpiry=12/28`,
  ],
  [`${NUMBER}#1228`, undefined, ''],
])(
  'the card details %s with the callback %j become the text “%s”',
  (details, callbackAction, text) => {
    expect(cardFormText(details, callbackAction)).toBe(text);
  },
);

test('card details reach only the form, and without them the partner’s screens open', async () => {
  const readCard = {
    type: '',
    params: { deeplink: 'cards://details', callbackAction: fill(both) },
  };
  await expect(copyCardDetailUpswing(readCard)).resolves.toContain(NUMBER);
  expect(phone.modules.ClipboardModule.state).toEqual({ text: '""' });
  // Looks for the start of the card number and for the expiry date, with or without a slash, in
  // all recorded events and calls.
  expect(JSON.stringify([phone.events, phone.callLog])).not.toMatch(/65210|12\/?28/);

  // From here on the partner refuses the details. The form gets undefined, and a greeting proves
  // that the partner's screens were opened instead.
  UpswingSdkModule.change({ user: 'Asha', doDetailsFail: true });
  await expect(copyCardDetailUpswing(readCard)).resolves.toBeUndefined();
  expect(greeting()).toBeDefined();
  expect(phone.events.map(({ name }) => name)).toContain('FETCH_DEETS_FAILURE');
});
