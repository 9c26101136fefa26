import { render, screen, userEvent, waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import type { Action } from '@/network/wire/action';
import { serveScripts, type ScriptedAnswer } from '@/testing/testServers';
import { PermissionCardView, ToggleCardView } from './SettingCards';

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

async function drawToggle(startsOn: boolean, action?: Action, disabled = false) {
  await render(
    <ToggleCardView
      title={title}
      toggleButton={{
        selected: { fallbackValue: startsOn },
        selectedContentValue: { value: { disabled }, action },
      }}
    />,
  );
}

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
