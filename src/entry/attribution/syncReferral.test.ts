import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { postUserState } from '@/serverPages/actions/askForUserState';
import { userSignedOut } from '@/session/session';
import { syncReferral } from './syncReferral';

jest.mock('@/serverPages/actions/askForUserState', () => ({ postUserState: jest.fn() }));
const post = jest.mocked(postUserState);
const answer = { data: {} };
const failure = { error: { status: 'TIMEOUT_ERROR' } } as never;

const link = 'https://kavora.links.example/friend';
const record = () => phone.modules.BranchSdk.calls.getFirstReferringParams().then(JSON.stringify);
const stored = async () => [
  await keyValueStore.get('INSTALL_SYNCED_PARAMS'),
  await keyValueStore.get('INSTALL_DESYNCED_PARAMS'),
];

/** One start of the app, until nothing of it goes on. */
async function start() {
  await syncReferral();
  await new Promise((resolve) => setTimeout(resolve, 5));
}

beforeEach(async () => {
  await phone.reset();
  await keyValueStore.clearAll();
  phone.modules.BranchSdk.change({ installedBy: 'FRIEND' });
  post.mockReset().mockResolvedValue(answer);
});
afterEach(() => jest.restoreAllMocks());

/** The process ends once it has written that often. */
function dieAfter(writes: number): void {
  let left = writes;
  for (const name of ['set', 'remove'] as const) {
    const write = keyValueStore[name] as (...args: string[]) => Promise<void>;
    jest.spyOn(keyValueStore, name).mockImplementation(async (...args: string[]) => {
      left -= 1;
      return left < 0 ? new Promise<void>(() => undefined) : write(...args);
    });
  }
}

test.each([
  ['before it has noted the link', 0, 2],
  ['before it has noted the answer', 1, 2],
  ['after it has noted the answer', 2, 1],
  ['after it has tidied up', 3, 1],
])('killed %s, the app ends with one note that the server knows', async (_, writes, calls) => {
  dieAfter(writes);
  await start();
  jest.restoreAllMocks();
  await start();
  await start();
  expect(post).toHaveBeenCalledTimes(calls);
  expect(post).toHaveBeenCalledWith({
    appEntryRequestType: 'BRANCH_DEEPLINK_NO_LPA',
    entryRequestURL: link,
  });
  expect(await stored()).toEqual([await record(), null]);
});

test('what the server did not take is sent by the next start, which asks nobody again', async () => {
  post.mockResolvedValueOnce(failure);
  await start();
  expect(await stored()).toEqual([null, await record()]);
  phone.modules.BranchSdk.change({ installedBy: 'NOBODY' });
  await start();
  expect(post).toHaveBeenCalledTimes(2);
  expect((await stored())[1]).toBeNull();
});

test('what the server took is not sent again, though a logout has emptied the store', async () => {
  post.mockImplementationOnce(async () => {
    store.dispatch(userSignedOut());
    await keyValueStore.clearAll();
    return answer;
  });
  await start();
  await start();
  expect(post).toHaveBeenCalledTimes(1);
  expect(await stored()).toEqual([await record(), null]);
});

test.each(['NOBODY', 'UNCLICKED'] as const)('%s: the server hears of no link', async (by) => {
  phone.modules.BranchSdk.change({ installedBy: by });
  await start();
  await start();
  expect(post).not.toHaveBeenCalled();
});
