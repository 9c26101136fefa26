import type { UnknownAction } from '@reduxjs/toolkit';
import { createTurns, limitWait } from '@/platform/async';
import { dispatch, whenRestored } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';

/** Changes the state, as long as the user is there for whom the step was begun. */
export type Write = (action: UnknownAction) => void;

const inTurn = createTurns();

/**
 * Runs a step that works on the held wallet: once the stored one has been read back, and never beside
 * another step, which would write over it what it had read before. What runs inside the step is given
 * its `write`; waiting for a turn of its own there would never end. Brings nothing once the user has
 * left.
 */
export async function inWalletTurn<Result>(
  step: (write: Write) => Promise<Result>,
): Promise<Result | undefined> {
  const hasUserLeft = watchForReset();
  const write: Write = (action) => {
    if (!hasUserLeft()) {
      dispatch(action);
    }
  };
  try {
    await limitWait(whenRestored('UPILiteStore'));
    const result = await inTurn(async () => (hasUserLeft() ? undefined : step(write)));
    return hasUserLeft() ? undefined : result;
  } catch (error) {
    if (hasUserLeft()) {
      return undefined;
    }
    throw error;
  }
}
