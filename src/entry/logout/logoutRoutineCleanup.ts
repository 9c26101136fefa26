import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { errorText, parseOr } from '@/platform/json';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { secureStore } from '@/platform/storage/secureStore';
import { dispatch } from '@/platform/storeRef';
import { deleteLPC, deleteMockeduser } from '@/session/AuthSlice';
import { getSession, userSignedOut } from '@/session/session';
import { forgetInTurn, forgetUserInMemory } from '@/session/userLeaves';
import { allSteps, cleanUpSteps, type CleanUpStep } from './cleanUpSteps';

const { UNFINISHED_CLEANUP } = AsyncStorageKey;

/** Holds the account that the data on this phone belongs to. */
const OWNER_SERVICE = 'appDataOwner';

/** What they take from a user who has signed in since, the server still has. */
const harmlessSteps: readonly CleanUpStep[] = ['NOTIFICATIONS', 'SLICES', 'TABLES', 'BOOKMARKS'];

/** Forgets the user. */
export function logoutRoutineCleanup(): Promise<void> {
  dispatch(deleteLPC());
  dispatch(deleteMockeduser());
  return forget(allSteps);
}

/**
 * Makes sure that who signs in finds nothing of another user. The server may have ended that user's
 * session, which keeps their data: most come back.
 */
export async function prepareForUser(accountId: string | undefined): Promise<void> {
  const owner = await findOwner();
  if (owner && owner !== accountId) {
    await logoutRoutineCleanup();
  } else {
    await finishCleanup();
  }
  if (!owner) {
    // What nobody is known for was restored from a backup, which has no secrets. All else may belong
    // to who signs in for the first time. Notifications may have come for the last user, until the
    // server knew that they had left.
    await forget(harmlessSteps);
  }
  // What has failed until now must not take the new user's own secrets later.
  await forgetInTurn(() =>
    noteUnfinished(unfinished.filter((step) => harmlessSteps.includes(step))),
  );
  if (accountId) {
    // Without an owner the next login forgets the data.
    await limitWait(secureStore.set(OWNER_SERVICE, OWNER_SERVICE, accountId)).catch(
      () => undefined,
    );
  }
}

async function findOwner(): Promise<string | undefined> {
  const inForce = getSession();
  if (inForce?.isLoggedIn && inForce.accountId) {
    return inForce.accountId;
  }
  try {
    return (await limitWait(secureStore.get(OWNER_SERVICE)))?.secret;
  } catch {
    return 'UNREADABLE';
  }
}

/**
 * Does what a clean-up left undone: the app was killed, or a step failed. Answers whether there was
 * anything. What was read before that may be of the user who has left.
 */
export function finishCleanup(): Promise<boolean> {
  return forgetInTurn(async () => {
    const steps = await readUnfinished();
    if (steps.length === 0) {
      return false;
    }
    dispatch(userSignedOut());
    await run(steps);
    return true;
  });
}

function forget(steps: readonly CleanUpStep[]): Promise<void> {
  // First: an answer that is still on its way belongs to the user who leaves.
  dispatch(userSignedOut());
  return forgetInTurn(() => run(steps));
}

/**
 * No step keeps the next one from running: the data of one user must not be shown to the other
 * because a store did not answer. What is noted first and never done is done at the next start.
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

/** What is noted in the store, held here too: the store may be what failed. */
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
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.DATA_SYNC_EVENT,
      eventName: EVENT_TYPE.LOG_OUT_CLEANUP_FAILURE,
      params: { error: errorText(error), customMsg: 'Logout Routine Cleanup Failed' },
    },
    ['Vurorov', 'Relic'],
  );
}
