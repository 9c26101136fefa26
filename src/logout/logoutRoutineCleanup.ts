import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { createTurns } from '@/platform/async/createTurns';
import { limitWait } from '@/platform/async/limitWait';
import { errorText } from '@/platform/json/errorText';
import { dispatch } from '@/platform/store/storeRef';
import { deleteLPC, deleteMockeduser } from '@/session/AuthSlice';
import { userSignedOut } from '@/session/userSignedOut';
import { allSteps, cleanUpSteps, type CleanUpStep } from './cleanUpSteps';
import { unfinishedSteps } from './unfinishedSteps';
import { emptyMemory } from './whenUserLeaves';

/** Who signs in while the last user is still being forgotten waits for the end of it. */
const inTurn = createTurns();

/** What they take from a user who has signed in since, the server gives again. */
const harmlessSteps: readonly CleanUpStep[] = ['SLICES', 'TABLES', 'BOOKMARKS'];

/** Forgets the user. */
export function logoutRoutineCleanup(): Promise<void> {
  dispatch(deleteLPC());
  dispatch(deleteMockeduser());
  return forget(allSteps);
}

/**
 * Forgets what this phone holds of a user whom nobody knows: it was restored from a backup, which
 * has no secrets. All else may belong to who signs in for the first time.
 */
export async function forgetSavedData(): Promise<void> {
  await finishCleanup();
  await forget(harmlessSteps);
}

function forget(steps: readonly CleanUpStep[]): Promise<void> {
  // First: an answer that is still on its way belongs to the user who leaves.
  dispatch(userSignedOut());
  return inTurn(() => run(steps));
}

/**
 * Does what a clean-up left undone: the app was killed, or a step failed. Answers whether there was
 * anything. What was read before that may be of the user who has left.
 */
export function finishCleanup(): Promise<boolean> {
  return inTurn(async () => {
    const steps = await unfinishedSteps.read();
    if (steps.length === 0) {
      return false;
    }
    dispatch(userSignedOut());
    await run(steps);
    return true;
  });
}

/** Before somebody signs in: what has failed until then must not take their own secrets later. */
export function spareNewUser(): Promise<void> {
  return inTurn(() => unfinishedSteps.keepOnly(harmlessSteps));
}

/**
 * No step keeps the next one from running: the data of one user must not be shown to the other
 * because a store did not answer. What is noted first and never done is done at the next start.
 */
async function run(steps: readonly CleanUpStep[]): Promise<void> {
  await unfinishedSteps.note(steps);
  for (const step of steps) {
    await limitWait(runStep(step), 10_000).catch(reportFailure);
  }
  emptyMemory();
}

async function runStep(step: CleanUpStep): Promise<void> {
  await cleanUpSteps[step]();
  await unfinishedSteps.strikeOff(step);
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
