import { CLChallengeType } from '@/native/contracts/npciLibrary';
import { currentRouteKey } from '@/navigation/navigationService';
import { GenerateNPCITokenAction } from '@/npci/fetchCLCredentials';
import { triggerUPILifecycleEvent } from '@/npci/npciEvents';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { errorText } from '@/platform/json';
import { currentState } from '@/platform/storeRef';
import { callBackend } from '@/serverPages/actions/askBackend';
import { watchAccess, watchForReset } from '@/session/session';

interface Recovery {
  /** Settles when the call for a new token is on its way, or when there will be none. */
  begun: Promise<void>;
  /** Settles when that call has ended; the state then holds the token that it has brought. */
  ended: Promise<void>;
  hasUserLeft: () => boolean;
}

let running: Recovery | undefined;

/** Whether a new token for the library is on its way. */
export const isRecovering = () => running !== undefined && !running.hasUserLeft();

/**
 * Registers the app with the library anew; the new token comes with the call's answer. Each
 * new challenge makes the token for the one before it worthless, so there is one recovery at a time,
 * which everybody who needs one joins.
 */
export const recoverCL = (): Promise<void> => joinRecovery().begun;

function joinRecovery(): Recovery {
  if (running && !running.hasUserLeft()) {
    return running;
  }
  const hasUserLeft = watchForReset();
  const { promise: begun, resolve: begin } = Promise.withResolvers<void>();
  const ended = recover(begin, hasUserLeft).finally(() => {
    begin();
    if (running === recovery) {
      running = undefined;
    }
  });
  const recovery = { begun, ended, hasUserLeft };
  running = recovery;
  return recovery;
}

async function recover(begin: () => void, hasUserLeft: () => boolean): Promise<void> {
  triggerUPILifecycleEvent(EVENT_TYPE.RECOVER_CL_SESSION_INIT);
  try {
    const challenge = await RiloUpiHandler.getChallengeFromCL(CLChallengeType.CHALLENGE_INITIAL);
    if (!challenge || hasUserLeft()) {
      return;
    }
  } catch (error) {
    triggerUPILifecycleEvent(EVENT_TYPE.GENERATE_CHALLENGE_FAILURE, { error: errorText(error) });
    return;
  }
  const payload = { actionRequestContext: { type: GenerateNPCITokenAction.type } };
  const call = callBackend({ payload });
  begin();
  await limitWait(call, LONGEST_CALL).catch(() => undefined);
}

/** In milliseconds. After that, the next request for a token begins another recovery. */
const LONGEST_CALL = 15_000;

interface NewToken {
  token?: string;
  /**
   * Whether the PIN page may still open: not on another page than the one where it was asked for, and
   * not beside the page of somebody who has asked since.
   */
  isWanted: boolean;
}

let lastWait: object | undefined;

/** Waits a few seconds for the token of the running recovery, or of a new one. */
export async function waitForToken(): Promise<NewToken> {
  const thisWait = {};
  lastWait = thisWait;
  const mayAsk = watchAccess();
  const routeKey = currentRouteKey();
  await limitWait(joinRecovery().ended).catch(() => undefined);
  return {
    token: currentState()?.CLStore.clStore?.npciTokenStore?.token,
    isWanted: lastWait === thisWait && mayAsk() && currentRouteKey() === routeKey,
  };
}
