import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { errorText, parseOr } from '@/platform/json';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { secureStore } from '@/platform/storage/secureStore';
import { dispatch } from '@/platform/storeRef';
import { deleteLPC, deleteMockeduser } from '@/session/AuthSlice';
import { getSession, userSignedOut } from '@/session/session';
import { cleanUpInTurn, forgetUserInMemory } from '@/session/userLeaves';
import { allSteps, cleanUpSteps, type CleanUpStep } from './cleanUpSteps';

const { UNFINISHED_CLEANUP } = AsyncStorageKey;

/** The entry of the secure store that says to which account the data on this phone belongs. */
const OWNER_SERVICE = 'appDataOwner';

/**
 * These steps can also run when the next user has already signed in, because the server still has
 * everything that they delete.
 */
const harmlessSteps: readonly CleanUpStep[] = ['NOTIFICATIONS', 'SLICES', 'TABLES', 'BOOKMARKS'];

/** Deletes all data of the user who leaves. */
export function logoutRoutineCleanup(): Promise<void> {
  dispatch(deleteLPC());
  dispatch(deleteMockeduser());
  return cleanUp(allSteps);
}

/**
 * Has to run before somebody signs in, so that they find no data of another user. When the server
 * ends a session, the data of its user stays on the phone, because most of these users come back.
 */
export async function prepareForUser(accountId: string | undefined): Promise<void> {
  const owner = await findOwner();
  if (owner && owner !== accountId) {
    await logoutRoutineCleanup();
  } else {
    await finishCleanup();
  }
  if (!owner) {
    // Data without a known owner was restored from a backup, which contains no secrets. Everything
    // that these steps leave may belong to the new user, who signs in for the first time. They also
    // delete notifications, which may have come for the last user before the server knew that they
    // had left.
    await cleanUp(harmlessSteps);
  }
  // The next start repeats the steps that have failed. It must not repeat those that would then
  // delete the new user's own secrets.
  await cleanUpInTurn(() =>
    noteUnfinished(unfinished.filter((step) => harmlessSteps.includes(step))),
  );
  if (accountId) {
    // If the owner can't be stored, the next login deletes the data.
    await limitWait(secureStore.set(OWNER_SERVICE, OWNER_SERVICE, accountId)).catch(
      () => undefined,
    );
  }
}

async function findOwner(): Promise<string | undefined> {
  const session = getSession();
  if (session?.isLoggedIn && session.accountId) {
    return session.accountId;
  }
  try {
    return (await limitWait(secureStore.get(OWNER_SERVICE)))?.secret;
  } catch {
    return 'UNREADABLE';
  }
}

/**
 * Finishes a clean-up that is incomplete because the app was killed or a step has failed. Returns
 * whether there was one. If so, everything that was read from storage before this may belong to the
 * user who has left.
 */
export function finishCleanup(): Promise<boolean> {
  return cleanUpInTurn(async () => {
    const steps = await readUnfinished();
    if (steps.length === 0) {
      return false;
    }
    dispatch(userSignedOut());
    await run(steps);
    return true;
  });
}

function cleanUp(steps: readonly CleanUpStep[]): Promise<void> {
  // This has to come first, because answers that are still on their way belong to the user who
  // leaves.
  dispatch(userSignedOut());
  return cleanUpInTurn(() => run(steps));
}

/**
 * Runs the steps. If one of them fails or doesn't end in time, the next one runs nevertheless, so
 * that as little as possible of this user's data is left for the next user. All steps are noted
 * first, and the next start finishes those that were not done.
 */
async function run(steps: readonly CleanUpStep[]): Promise<void> {
  await noteUnfinished(steps);
  for (const step of steps) {
    await limitWait(runStep(step), 10_000).catch(reportFailure);
  }
  forgetUserInMemory();
}

async function runStep(step: CleanUpStep): Promise<void> {
  await cleanUpSteps[step]();
  await noteUnfinished(unfinished.filter((other) => other !== step));
}

/** The steps that are noted in the store. This copy is needed if the store itself has failed. */
let unfinished: readonly CleanUpStep[] = [];

async function noteUnfinished(steps: readonly CleanUpStep[]): Promise<void> {
  unfinished = steps;
  const written =
    steps.length > 0
      ? keyValueStore.set(UNFINISHED_CLEANUP, JSON.stringify(steps))
      : keyValueStore.remove(UNFINISHED_CLEANUP);
  await written.catch(() => undefined);
}

async function readUnfinished(): Promise<readonly CleanUpStep[]> {
  const text = await keyValueStore.get(UNFINISHED_CLEANUP).catch(() => null);
  const noted = [...unfinished, ...parseOr<CleanUpStep[]>(text, [])];
  return allSteps.filter((step) => noted.includes(step));
}

function reportFailure(error: unknown): void {
  reportEvent('DATA_SYNC_EVENT', EVENT_TYPE.LOG_OUT_CLEANUP_FAILURE, ['Vurorov', 'Relic'], {
    error: errorText(error),
    customMsg: 'Logout Routine Cleanup Failed',
  });
}
