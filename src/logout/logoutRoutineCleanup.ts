import { clearAnalyticsData } from './analyticsIdentity';
import { memorySteps, type CleanUpStep } from './cleanUpSteps';
import { resetLedgerBookmarks } from './ledgerBookmarks';
import { unfinishedSteps } from './unfinishedSteps';

import { deleteKeychainStoreHard } from '@/npci/deleteKeychainStoreHard';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { createTurns } from '@/platform/async/createTurns';
import { errorText } from '@/platform/json/errorText';
import { startService } from '@/platform/services/startService';
import { isDevMode } from '@/platform/settings/buildSettings';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { dispatch } from '@/platform/store/storeRef';
import { userSignedOut } from '@/session/userSignedOut';

/** What must not outlive the user's session on this phone. */
const storedData: readonly CleanUpStep[] = [
  { name: 'SECRETS', run: clearSecrets },
  { name: 'VALUES', run: () => keyValueStore.clearAll() },
  { name: 'TABLES', run: async () => (await import('./clearTables')).clearTables() },
];

async function clearSecrets(): Promise<void> {
  if (!(await deleteKeychainStoreHard())) {
    throw new Error('Some secrets could not be deleted');
  }
}

/** Who signs in while the last user is still being forgotten waits for the end of it. */
const inTurn = createTurns();

/**
 * Forgets the user. No step keeps the next one from running: the data of one user must not be shown
 * to the other because a chat service did not answer.
 */
export function logoutRoutineCleanup(): Promise<void> {
  // First: an answer that is still on its way belongs to the user who leaves.
  dispatch(userSignedOut());
  return inTurn(forgetUser);
}

async function forgetUser(): Promise<void> {
  const failed = await runSteps(storedData);
  await runSteps([{ name: 'BOOKMARKS', run: resetLedgerBookmarks }, ...memorySteps]);
  await unfinishedSteps.write(failed);
  startService('resetSupportChatUser');
  startService('logoutPartnerCards');
  if (!isDevMode) {
    void clearAnalyticsData();
  }
}

/** Does what the last clean-up failed to do, before another user's data comes in. */
export function finishCleanup(): Promise<void> {
  return inTurn(async () => {
    const names = await unfinishedSteps.read();
    if (names.length > 0) {
      await unfinishedSteps.write(
        await runSteps(storedData.filter(({ name }) => names.includes(name))),
      );
    }
  });
}

/** The names of those that failed. */
async function runSteps(steps: readonly CleanUpStep[]): Promise<string[]> {
  const failed: string[] = [];
  for (const { name, run } of steps) {
    try {
      await run();
    } catch (error) {
      failed.push(name);
      reportFailure(error);
    }
  }
  return failed;
}

function reportFailure(error: unknown): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.DATA_SYNC_EVENT,
      eventName: EVENT_TYPE.LOG_OUT_CLEANUP_FAILURE,
      params: { error: errorText(error), customMsg: 'Logout Routine Cleanup Failed' },
    },
    ['Vurorov', 'Relic'],
  );
}
