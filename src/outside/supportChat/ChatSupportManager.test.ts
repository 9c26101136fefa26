/*
 * Runs `ChatSupportManager` against the simulated chat service and checks what help shows, which
 * restore ids are reported and whose chat opens when answers come late or fail. Time is faked, so
 * time limits and delays pass only when a test moves the clock. The manager keeps its user,
 * listeners and last reset in its module, so they outlive a test, and `leave` has to clear them
 * before the next one.
 */
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { userSignedOut } from '@/session/session';
import { ChatSupportManager, type ChatSupportConfig } from './ChatSupportManager';

const { FreshchatSdk } = phone.modules;
/**
 * Never settles, so only a time limit can end the wait for it.
 */
const silence = new Promise<never>(() => undefined);
/**
 * Moves no time, but lets waiting promise callbacks run.
 */
const turn = () => jest.advanceTimersByTimeAsync(0);

/** The ids that were reported to the server. Each entry has a restore id and the chat's user id. */
let reported: string[][];

beforeEach(async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'log').mockReturnValue();
  leave();
  await phone.reset();
  reported = [];
});

const ofAsha: ChatSupportConfig = {
  EXTERNAL_ID: 'asha',
  NAME: 'Asha',
  PHONE: '9000000001',
  FRESHCHAT_UUID: 'uuid',
  CHAT_CALLBACK: (...ids) => reported.push(ids),
};
const ofKabir: ChatSupportConfig = { ...ofAsha, EXTERNAL_ID: 'kabir', NAME: 'Kabir' };

/**
 * Both halves of a sign-out are needed: the session tells its watchers that the user has left, and
 * the manager drops its listeners and resets the chat.
 */
function leave() {
  store.dispatch(userSignedOut());
  ChatSupportManager.resetUser();
}

async function write(message: string) {
  FreshchatSdk.state.help?.send(message);
  await turn();
}

/** The calls to the chat, without those that only read its user. */
const steps = () =>
  phone
    .calls('FreshchatSdk')
    .map(({ call }) => call)
    .filter((call) => call !== 'getUser');
const identified = () => phone.calls('FreshchatSdk', 'identifyUser').map(({ args }) => args[0]);

// The title of a row with an empty list of tags stays `Help`, because `init` passes on `TITLE`
// only along with tags. Without a phone number, `setUser` is skipped, so `identifyUser` follows
// `start` directly.
test.each<[string, ChatSupportConfig, string[], string, number]>([
  ['all topics by default', {}, ['start', 'setUser', 'identifyUser', 'showFAQs'], 'Help', 5],
  [
    'all topics if the list of tags is empty',
    { TAGS: [], TITLE: 'Payments' },
    ['start', 'setUser'],
    'Help',
    5,
  ],
  [
    'only the topics of a tag',
    { TAGS: ['payments'], TITLE: 'Payments' },
    ['start', 'setUser'],
    'Payments',
    2,
  ],
  [
    'all topics to a user without a phone number',
    { PHONE: undefined },
    ['start', 'identifyUser'],
    'Help',
    5,
  ],
])('help shows %s', async (_, config, firstCalls, title, topics) => {
  phone.callLog.length = 0;
  await ChatSupportManager.init({ ...ofAsha, ...config });
  expect(steps().slice(0, firstCalls.length)).toEqual(firstCalls);
  expect(FreshchatSdk.state.help).toMatchObject({ title });
  expect(FreshchatSdk.state.help?.topics).toHaveLength(topics);
});

test.each<[string, () => void, string]>([
  ['succeeds', () => phone.answer('FreshChat', 'getFreshchatUuid', 'found'), 'found'],
  ['fails', () => phone.reject('FreshChat', 'getFreshchatUuid', new Error('no chat')), ''],
  ['gets no answer', () => phone.answer('FreshChat', 'getFreshchatUuid', silence), ''],
])('help opens if the look-up of the chat’s user %s', async (_, script, chatUser) => {
  script();
  // The empty id forces a look-up. This isn't awaited, because the silent look-up ends only when
  // the clock reaches its limit of 1,000 ms, and then gives an empty id.
  void ChatSupportManager.init({ ...ofAsha, FRESHCHAT_UUID: '' });
  await jest.advanceTimersByTimeAsync(1_000);
  await write('Where is my money?');
  expect(reported).toEqual([[expect.any(String), chatUser]]);
});

test('a restore id is reported only once, and restores the conversation', async () => {
  // Each `init` replaces the listeners of the one before. If they piled up, one restore id would
  // be reported three times.
  for (let time = 0; time < 3; time += 1) {
    await ChatSupportManager.init(ofAsha);
  }
  await write('Where is my money?');
  await write('Hello?');
  expect(reported).toHaveLength(1);

  leave();
  await ChatSupportManager.init(ofKabir);
  expect(FreshchatSdk.state.help?.messages).toEqual([]);
  leave();
  await ChatSupportManager.init({ ...ofAsha, RESTORE_ID: reported[0]?.[0] });
  expect(FreshchatSdk.state.help?.messages).toEqual(['Where is my money?', 'Hello?']);
});

// The two calls are held back before different checks in `init`: a late look-up is stopped before
// `start`, and a late `start` before `identifyUser`. The delay of 900 ms is below the look-up's
// limit, so the late answer does arrive.
test.each(['getFreshchatUuid', 'start'] as const)(
  'a chat that is late because of %s does not open over a newer chat or for the next user',
  async (call) => {
    const delay = () =>
      call === 'start'
        ? phone.delay('FreshchatSdk', call, 900)
        : phone.delay('FreshChat', call, 900);
    delay();
    void ChatSupportManager.init({ ...ofAsha, FRESHCHAT_UUID: '', EXTERNAL_ID: 'earlier' });
    await turn();
    await ChatSupportManager.init(ofAsha);
    await jest.advanceTimersByTimeAsync(1_000);
    expect(identified()).toEqual(['asha']);

    delay();
    void ChatSupportManager.init({ ...ofAsha, FRESHCHAT_UUID: '' });
    await turn();
    leave();
    await jest.advanceTimersByTimeAsync(1_000);
    // The list still has the one entry from the first half, so the chat that was late for the
    // sign-out has identified nobody.
    expect(identified()).toEqual(['asha']);
    expect(FreshchatSdk.state.help).toBeNull();
  },
);

test('a restore id that arrives after its user has signed out is not reported', async () => {
  await ChatSupportManager.init(ofAsha);
  const late = new Promise<{ restoreId: string }>((resolve) => {
    setTimeout(() => resolve({ restoreId: 'of Asha' }), 900);
  });
  phone.answer('FreshchatSdk', 'getUser', late);
  // The message brings the restore id event, whose listener now waits for `late`. It checks for a
  // sign-out only after that wait.
  await write('Where is my money?');
  leave();
  await ChatSupportManager.init(ofKabir);
  await jest.advanceTimersByTimeAsync(1_000);
  expect(reported).toEqual([]);
});

test.each([
  ['is still being forgotten', () => phone.delay('FreshchatSdk', 'resetUser', 900)],
  ['could not be forgotten', () => phone.reject('FreshchatSdk', 'resetUser', new Error('busy'))],
])('a new user gets a chat of their own even if the last user %s', async (_, script) => {
  await ChatSupportManager.init(ofAsha);
  await write('Where is my money?');
  script();
  leave();
  // In the first case, `init` waits for the reset, so it needs the clock to move. In the second,
  // the failure is swallowed, and `forgetOthers` finds `asha` instead of `kabir` and resets the
  // chat again.
  void ChatSupportManager.init(ofKabir);
  await jest.advanceTimersByTimeAsync(1_000);
  expect(FreshchatSdk.state).toMatchObject({
    visitor: { externalId: 'kabir', firstName: 'Kabir' },
    help: { messages: [] },
  });
});
