/*
 * Tests the switch of a toggle card and the tag of a permission card. The toggle cards are built
 * by the mapper from a server record, so a press runs through the real action handling and store
 * to a scripted server or a simulated phone. Most tests script the answers, draw, flip, wait for
 * the calls to end, and then compare what the switch shows with the number of requests. The store
 * and the phone are shared by the tests, so changes to them have to be put back.
 */
import { act, render, screen, userEvent, waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import '@/money/credentials/register';
import { phone } from '@/native/simulated/phone';
import type { Action } from '@/network/wire/action';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { serveScripts, type ScriptedAnswer } from '@/testing/testServers';
import type { AnyCard } from './cardViews';
import { PermissionCardView } from './SettingCards';
import { CardMapper } from './ValueMapper';

// Jest moves this call above the imports, so the modules they load already see the replaced value.
// The other settings keep their real values.
jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

const server = serveScripts();
beforeEach(() => phone.reset());

const accepted: ScriptedAnswer = { body: { RESPONSE: { actionSuccess: true } } };
const refused: ScriptedAnswer = { body: { RESPONSE: { actionSuccess: false } } };
/**
 * A failed call is not a refusal: the server gives no verdict, and the tests expect the switch to
 * stay where the user put it.
 */
const lost: ScriptedAnswer = { status: 500 };

const title = { value: { text: 'Autopay' } };
const toggle = () => screen.getByRole('switch', { name: 'Autopay' });
/**
 * The state may be in either of two props. The `??` matters, since an `aria-checked` of false is
 * an answer and must not lead to the second prop.
 */
const isOn = () => toggle().props['aria-checked'] ?? toggle().props.accessibilityState?.checked;
const flip = () => userEvent.press(toggle());

/**
 * Each call builds new objects, so drawing the result again counts as a new server record even if
 * its values are the same.
 */
const card = (startsOn: boolean, action?: Action, disabled = false) =>
  CardMapper({
    viewType: 'TOGGLE_CARD',
    title,
    toggleButton: {
      selected: { fallbackValue: startsOn },
      selectedContentValue: { value: { disabled }, action },
    },
  } as AnyCard)!;

const drawToggle = (...record: Parameters<typeof card>) => render(card(...record));
/** Draws the same card from a new server record. */
const redraw = (startsOn: boolean) => screen.rerender(card(startsOn, { type: 'SWITCH' }));

/** Waits until no call is running. */
async function settle() {
  // Searching the serialised entries finds a pending status at any depth. If no call has started,
  // the wait ends at once, so a flip has to come first.
  const calls = () => JSON.stringify(store.getState().aapi.mutations);
  await waitFor(() => expect(calls()).not.toContain('"pending"'));
}

// The columns are the name, the first position, the answers for each round, and the position
// expected after each round. In the fourth row the switch starts on, and the lost call leaves it
// off. The next flip turns it on, the refusal puts it back to off, and so the result is false
// twice.
test.each<[string, boolean, ScriptedAnswer[][], boolean[]]>([
  ['follows each flip that the server accepts', true, [[accepted], [accepted]], [false, true]],
  ['stays on if the server refuses to turn it off', true, [[refused]], [true]],
  ['stays off if the server refuses to turn it on', false, [[refused]], [false]],
  ['stays flipped if the call fails', true, [[lost], [refused]], [false, false]],
  ['is on again after two quick flips that are accepted', true, [[accepted, accepted]], [true]],
  ['is on again after two quick flips that are refused', true, [[refused, refused]], [true]],
  [
    'is on again after three quick flips that are refused',
    true,
    [[refused, refused, refused]],
    [true],
  ],
])('a switch %s', async (_, startsOn, rounds, shown) => {
  await drawToggle(startsOn, { type: 'SWITCH' });
  const found = [];
  for (const answers of rounds) {
    server.script(answers);
    // There is one flip for each answer, and none of them waits for the answer to the flip before
    // it. Two answers in a round therefore stand for two quick flips.
    for (const _answer of answers) {
      await flip();
    }
    await settle();
    // The count is that of the current round, not of the whole test: two rounds with one answer
    // each expect one request both times.
    expect(server.requests).toHaveLength(answers.length);
    found.push(isOn());
  }
  expect(found).toEqual(shown);
});

test('a late refusal of an earlier flip does not undo the last flip', async () => {
  // The switch goes from off to on, off and on again. The first answer, a refusal, is held back
  // until the third flip has been made. If it still put back the position from before its own
  // flip, the switch would end up off.
  const { promise: after, resolve: answerFirst } = Promise.withResolvers<void>();
  server.script([{ ...refused, after }, accepted, { ...accepted, after }]);
  await drawToggle(false, { type: 'SWITCH' });
  await flip();
  await flip();
  await settle();
  await flip();
  answerFirst();
  await settle();
  expect(isOn()).toBe(true);
});

test.each<[string, boolean, Action]>([
  ['the phone is offline', false, { type: 'SWITCH' }],
  ['its action runs on the phone alone', true, { type: 'NATIVE_OPEN_SETTINGS' }],
])('a switch moves back if %s', async (_, isOnline, action) => {
  // No request is expected here. The script accepts, so a call made by mistake could not pass for
  // a refusal that moves the switch back.
  server.script([accepted]);
  store.dispatch(updateInternetConnection(isOnline));
  await drawToggle(true, action);
  await flip();
  await waitFor(() => expect(isOn()).toBe(true));
  // The store outlives this test, so the connection has to be restored for the tests that follow.
  store.dispatch(updateInternetConnection(true));
  expect(server.requests).toEqual([]);
});

test.each([
  ['moves back if the user cancels the PIN', { error: 'USER_ABORTED' }, 0, true],
  ['stays flipped if the user enters the PIN', { credentialResultData: 'block' }, 1, false],
])('a switch %s', async (_, report, calls, shown) => {
  server.script([accepted]);
  // The native call itself returns nothing. The outcome of the PIN arrives later, as the event
  // raised below.
  phone.answer('RiloUpiHandlerModule', 'getCredentialInSameTask', undefined);
  const credDetails = { credType: ['balance'], txnId: ['T1'], mobileNumber: '9', token: 'held' };
  await drawToggle(true, {
    type: 'KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT',
    params: {
      clLibraryAction: { params: { credDetails } },
      postExecuteAction: { type: 'SWITCH' },
    },
  });
  await flip();
  const asked = () => phone.calls('RiloUpiHandlerModule', 'getCredentialInSameTask');
  await waitFor(() => expect(asked()).toHaveLength(1));
  // The switch moves at the press and does not wait for the PIN. The server call comes after the
  // PIN, so a cancelled PIN leads to no request.
  expect(isOn()).toBe(false);
  await act(() =>
    phone.raise('RiloUpiHandlerModule', 'RILO_UPI_CALLBACK', {
      callbackType: 'RILO_UPI_CREDENTIAL_CALLBACK',
      ...report,
    }),
  );
  await waitFor(() => expect(server.requests).toHaveLength(calls));
  await settle();
  await waitFor(() => expect(isOn()).toBe(shown));
});

test('a new server record moves a flipped switch, but not while its call runs', async () => {
  const { promise: after, resolve: answer } = Promise.withResolvers<void>();
  server.script([accepted, { ...refused, after }]);
  await drawToggle(false, { type: 'SWITCH' });
  await flip();
  await settle();
  expect(isOn()).toBe(true);
  // The first record also said off, so comparing values would show no change. The switch must
  // follow the record because it is new.
  await redraw(false);
  expect(isOn()).toBe(false);

  await flip();
  // While the call runs, neither record moves the switch. Once the refusal arrives, it goes to
  // off, which is both the last record and the position before the flip.
  await redraw(true);
  await redraw(false);
  expect(isOn()).toBe(true);
  answer();
  await settle();
  expect(isOn()).toBe(false);
});

test('a disabled switch does nothing, and one without an action moves without a call', async () => {
  server.script([accepted]);
  await drawToggle(false, { type: 'SWITCH' }, true);
  await flip();
  expect(isOn()).toBe(false);
  // The second card has to start with a state of its own, not with that of the disabled one.
  await screen.unmount();

  await drawToggle(false);
  await flip();
  expect(isOn()).toBe(true);
  expect(server.requests).toEqual([]);
});

// A granted permission replaces the text of the tag, but a tag without a text stays empty even
// then.
test.each([
  ['Needed', false, 'Needed'],
  ['Needed', true, 'Done'],
  [undefined, true, undefined],
])(
  'the tag %j of a permission (granted: %s) shows the text %j',
  async (text, isPermissionGranted, shown) => {
    await render(
      <PermissionCardView
        title={title}
        tagValue={{ text }}
        isPermissionGranted={isPermissionGranted}
      />,
    );
    // The query returns null if neither word is drawn, which gives undefined for the last row.
    expect(screen.queryByText(/Needed|Done/)?.props.children).toBe(shown);
  },
);
