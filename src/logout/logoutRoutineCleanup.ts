import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { createTurns, limitWait } from '@/platform/async';
import { errorText, parseOr } from '@/platform/json';
import { AsyncStorageKey, keyValueStore } from '@/platform/storage/keyValueStore';
import { secureStore } from '@/platform/storage/secureStore';
import { dispatch } from '@/platform/storeRef';
import { deleteLPC, deleteMockeduser } from '@/session/AuthSlice';
import { getSession, userSignedOut } from '@/session/session';
import { allSteps, type CleanUpStep, cleanUpSteps } from './cleanUpSteps';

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

/** Holds the account that the data on this phone belongs to. */
const OWNER_SERVICE = 'appDataOwner';

/**
 * Makes sure that who signs in finds nothing of another user. The server may have ended that user's
 * session, which keeps their data: most come back.
 */
export async function prepareForUser(accountId: string | undefined): Promise<void> {
  const owner = await findOwner();
  if (!owner) {
    await forgetSavedData();
  } else if (owner === accountId) {
    await finishCleanup();
  } else {
    await logoutRoutineCleanup();
  }
  await spareNewUser();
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

const { UNFINISHED_CLEANUP } = AsyncStorageKey;

/** Held here too: the store may be what failed. */
let held: readonly CleanUpStep[] = [];

/** The steps of a clean-up that still have to be done, also after a restart. */
const unfinishedSteps = {
  async read(): Promise<readonly CleanUpStep[]> {
    const text = await limitWait(keyValueStore.get(UNFINISHED_CLEANUP)).catch(() => null);
    const noted = [...held, ...parseOr<CleanUpStep[]>(text, [])];
    return allSteps.filter((step) => noted.includes(step));
  },
  note: write,
  strikeOff: (done: CleanUpStep) => write(held.filter((step) => step !== done)),
  keepOnly: (steps: readonly CleanUpStep[]) => write(held.filter((step) => steps.includes(step))),
};

async function write(steps: readonly CleanUpStep[]): Promise<void> {
  held = steps;
  const written =
    steps.length > 0
      ? keyValueStore.set(UNFINISHED_CLEANUP, JSON.stringify(steps))
      : keyValueStore.remove(UNFINISHED_CLEANUP);
  await limitWait(written).catch(() => undefined);
}

const listeners: (() => void)[] = [];

/** A store that keeps data of the user in memory says how to forget it. */
export function whenUserLeaves(forget: () => void): void {
  listeners.push(forget);
}

function emptyMemory(): void {
  listeners.forEach((forget) => forget());
}
