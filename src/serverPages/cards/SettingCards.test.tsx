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

jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

const server = serveScripts();
beforeEach(() => phone.reset());

const taken: ScriptedAnswer = { body: { RESPONSE: { actionSuccess: true } } };
const refused: ScriptedAnswer = { body: { RESPONSE: { actionSuccess: false } } };
const lost: ScriptedAnswer = { status: 500 };

const title = { value: { text: 'Autopay' } };
const toggle = () => screen.getByRole('switch', { name: 'Autopay' });
const isOn = () => toggle().props['aria-checked'] ?? toggle().props.accessibilityState?.checked;
const flip = () => userEvent.press(toggle());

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
/** The same card with a fresh record. */
const redraw = (startsOn: boolean) => screen.rerender(card(startsOn, { type: 'SWITCH' }));

/** Until no call runs. */
async function settle() {
  const calls = () => JSON.stringify(store.getState().aapi.mutations);
  await waitFor(() => expect(calls()).not.toContain('"pending"'));
}

test.each<[string, boolean, ScriptedAnswer[][], boolean[]]>([
  ['taken, to and fro', true, [[taken], [taken]], [false, true]],
  ['refused while on', true, [[refused]], [true]],
  ['refused while off', false, [[refused]], [false]],
  ['without an answer', true, [[lost], [refused]], [false, false]],
  ['twice at once, both taken', true, [[taken, taken]], [true]],
  ['twice at once, both refused', true, [[refused, refused]], [true]],
  ['three times at once, all refused', true, [[refused, refused, refused]], [true]],
])('a switch that is flipped: %s', async (_, startsOn, rounds, shown) => {
  await drawToggle(startsOn, { type: 'SWITCH' });
  const found = [];
  for (const answers of rounds) {
    server.script(answers);
    for (const _answer of answers) {
      await flip();
    }
    await settle();
    expect(server.requests).toHaveLength(answers.length);
    found.push(isOn());
  }
  expect(found).toEqual(shown);
});

test('a late refusal of an earlier flip leaves the last one', async () => {
  const { promise: after, resolve: answerFirst } = Promise.withResolvers<void>();
  server.script([{ ...refused, after }, taken, { ...taken, after }]);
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
  ['offline', false, { type: 'SWITCH' }],
  ['for an action of the phone', true, { type: 'NATIVE_OPEN_SETTINGS' }],
])('a switch goes back when nothing is sent: %s', async (_, isOnline, action) => {
  server.script([taken]);
  store.dispatch(updateInternetConnection(isOnline));
  await drawToggle(true, action);
  await flip();
  await waitFor(() => expect(isOn()).toBe(true));
  store.dispatch(updateInternetConnection(true));
  expect(server.requests).toEqual([]);
});

test.each([
  ['goes back when its PIN is cancelled', { error: 'USER_ABORTED' }, 0, true],
  ['stays when its PIN is sent', { credentialResultData: 'block' }, 1, false],
])('a switch %s', async (_, report, calls, shown) => {
  server.script([taken]);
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

test('a fresh record moves a flipped switch, but not while its call runs', async () => {
  const { promise: after, resolve: answer } = Promise.withResolvers<void>();
  server.script([taken, { ...refused, after }]);
  await drawToggle(false, { type: 'SWITCH' });
  await flip();
  await settle();
  expect(isOn()).toBe(true);
  await redraw(false);
  expect(isOn()).toBe(false);

  await flip();
  await redraw(true);
  await redraw(false);
  expect(isOn()).toBe(true);
  answer();
  await settle();
  expect(isOn()).toBe(false);
});

test('a switch that is held does nothing; one without an action only moves', async () => {
  server.script([taken]);
  await drawToggle(false, { type: 'SWITCH' }, true);
  await flip();
  expect(isOn()).toBe(false);
  await screen.unmount();

  await drawToggle(false);
  await flip();
  expect(isOn()).toBe(true);
  expect(server.requests).toEqual([]);
});

test.each([
  ['Needed', false, 'Needed'],
  ['Needed', true, 'Done'],
  [undefined, true, undefined],
])('the tag %j of a permission, granted: %s', async (text, isPermissionGranted, shown) => {
  await render(
    <PermissionCardView
      title={title}
      tagValue={{ text }}
      isPermissionGranted={isPermissionGranted}
    />,
  );
  expect(screen.queryByText(/Needed|Done/)?.props.children).toBe(shown);
});
