/*
 * Runs several starts in a row on the same store and checks how often the server is told about the
 * install link. The call to the server is mocked, and the simulated phone supplies the link. The
 * two stored records carry the progress from one start to the next.
 */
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

/** Runs what a start of the app does, and waits until it has ended. */
async function start() {
  await syncReferral();
  // `syncReferral` doesn't wait for its writes or for the server, so awaiting it isn't enough.
  await new Promise((resolve) => setTimeout(resolve, 5));
}

beforeEach(async () => {
  await phone.reset();
  await keyValueStore.clearAll();
  phone.modules.BranchSdk.change({ installedBy: 'FRIEND' });
  post.mockReset().mockResolvedValue(answer);
});
afterEach(() => jest.restoreAllMocks());

/** Simulates that the app is killed after this number of writes to the store. */
function dieAfter(writes: number): void {
  // `set` and `remove` share this count. A write beyond it never settles, so the code awaiting it
  // stops there.
  let left = writes;
  for (const name of ['set', 'remove'] as const) {
    const write = keyValueStore[name] as (...args: string[]) => Promise<void>;
    jest.spyOn(keyValueStore, name).mockImplementation(async (...args: string[]) => {
      left -= 1;
      return left < 0 ? new Promise<void>(() => undefined) : write(...args);
    });
  }
}

// The writes are: store the desynced record, store the synced one, delete the desynced one. After
// 1 write, the next start has to send the link again. After 2, it only deletes the old record.
test.each([
  ['before it has stored the link', 0, 2],
  ['before it has stored that the server knows the link', 1, 2],
  ['after it has stored that the server knows the link', 2, 1],
  ['after it has deleted the old record', 3, 1],
])('if the app is killed %s, the next start finishes the sync', async (_, writes, calls) => {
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

test('if the server has not accepted the link, the next start sends the stored one again', async () => {
  post.mockResolvedValueOnce(failure);
  await start();
  expect(await stored()).toEqual([null, await record()]);
  // The second call can now only come from the stored record.
  phone.modules.BranchSdk.change({ installedBy: 'NOBODY' });
  await start();
  expect(post).toHaveBeenCalledTimes(2);
  expect((await stored())[1]).toBeNull();
});

test('a link that the server has accepted isn’t sent again, even after a logout', async () => {
  // The store is emptied while the server answers. Unless the synced record is written afterwards,
  // the second start sends the link again.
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

// An unclicked link is still stored as desynced, so the second start tests `continueSync` as well.
test.each([
  ['there was no link', 'NOBODY'],
  ['nobody has clicked the link', 'UNCLICKED'],
] as const)('the server isn’t called if %s', async (_, by) => {
  phone.modules.BranchSdk.change({ installedBy: by });
  await start();
  await start();
  expect(post).not.toHaveBeenCalled();
});
