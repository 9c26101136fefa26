import type { UnknownAction } from '@reduxjs/toolkit';
import { createTurns, limitWait } from '@/platform/async';
import { dispatch, whenRestored } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';

/** Dispatches an action, unless the user for whom the step was started has left. */
export type Write = (action: UnknownAction) => void;

const inTurn = createTurns();

/**
 * Runs a step that reads and changes the wallet in the state. It starts after the stored state has
 * been read back. Steps run one after the other, because a parallel step could overwrite the wallet
 * with older data. Functions that a step calls must use its `write`: if they called `inWalletTurn`
 * themselves, they would wait for ever. Returns undefined if the user has left.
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
