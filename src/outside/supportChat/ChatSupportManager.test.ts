import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { userSignedOut } from '@/session/session';
import { ChatSupportManager, type ChatSupportConfig } from './ChatSupportManager';

const { FreshchatSdk } = phone.modules;
const silence = new Promise<never>(() => undefined);
const turn = () => jest.advanceTimersByTimeAsync(0);

/** What has reached the server: restore id, then the chat's user. */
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

function leave() {
  store.dispatch(userSignedOut());
  ChatSupportManager.resetUser();
}

async function write(message: string) {
  FreshchatSdk.state.help?.send(message);
  await turn();
}

/** What the chat is asked to do; what the app looks up there first tells nobody anything. */
const steps = () =>
  phone
    .calls('FreshchatSdk')
    .map(({ call }) => call)
    .filter((call) => call !== 'getUser');
const identified = () => phone.calls('FreshchatSdk', 'identifyUser').map(({ args }) => args[0]);

test.each<[string, ChatSupportConfig, string[], string, number]>([
  ['all topics', {}, ['start', 'setUser', 'identifyUser', 'showFAQs'], 'Help', 5],
  ['an empty list of tags', { TAGS: [], TITLE: 'Payments' }, ['start', 'setUser'], 'Help', 5],
  ['a tag', { TAGS: ['payments'], TITLE: 'Payments' }, ['start', 'setUser'], 'Payments', 2],
  ['no number', { PHONE: undefined }, ['start', 'identifyUser'], 'Help', 5],
])('opens for %s', async (_, config, firstCalls, title, topics) => {
  phone.callLog.length = 0;
  await ChatSupportManager.init({ ...ofAsha, ...config });
  expect(steps().slice(0, firstCalls.length)).toEqual(firstCalls);
  expect(FreshchatSdk.state.help).toMatchObject({ title });
  expect(FreshchatSdk.state.help?.topics).toHaveLength(topics);
});

test.each<[string, () => void, string]>([
  ['answers', () => phone.answer('FreshChat', 'getFreshchatUuid', 'found'), 'found'],
  ['fails', () => phone.reject('FreshChat', 'getFreshchatUuid', new Error('no chat')), ''],
  ['is silent', () => phone.answer('FreshChat', 'getFreshchatUuid', silence), ''],
])('opens when the phone, asked for the chat’s user, %s', async (_, script, chatUser) => {
  script();
  void ChatSupportManager.init({ ...ofAsha, FRESHCHAT_UUID: '' });
  await jest.advanceTimersByTimeAsync(1_000);
  await write('Where is my money?');
  expect(reported).toEqual([[expect.any(String), chatUser]]);
});

test('a restore id is reported once, however often the chat was opened, and brings it back', async () => {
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

test.each(['getFreshchatUuid', 'start'] as const)(
  'a chat whose %s is late opens neither over a newer one nor for the next user',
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
    expect(identified()).toEqual(['asha']);
    expect(FreshchatSdk.state.help).toBeNull();
  },
);

test('an id that comes after its user has left is nobody’s', async () => {
  await ChatSupportManager.init(ofAsha);
  const late = new Promise<{ restoreId: string }>((resolve) => {
    setTimeout(() => resolve({ restoreId: 'of Asha' }), 900);
  });
  phone.answer('FreshchatSdk', 'getUser', late);
  await write('Where is my money?');
  leave();
  await ChatSupportManager.init(ofKabir);
  await jest.advanceTimersByTimeAsync(1_000);
  expect(reported).toEqual([]);
});

test.each([
  ['is still being forgotten', () => phone.delay('FreshchatSdk', 'resetUser', 900)],
  ['could not be forgotten', () => phone.reject('FreshchatSdk', 'resetUser', new Error('busy'))],
])('who signs in while the last user %s gets a chat of their own', async (_, script) => {
  await ChatSupportManager.init(ofAsha);
  await write('Where is my money?');
  script();
  leave();
  void ChatSupportManager.init(ofKabir);
  await jest.advanceTimersByTimeAsync(1_000);
  expect(FreshchatSdk.state).toMatchObject({
    visitor: { externalId: 'kabir', firstName: 'Kabir' },
    help: { messages: [] },
  });
});
