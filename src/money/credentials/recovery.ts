import { CLChallengeType } from '@/native/contracts/npciLibrary';
import { isUserAt, presentPlace } from '@/navigation/place';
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
  /** Settles when the call for a new token has been started, or can't be. */
  begun: Promise<void>;
  /** Settles when that call has ended. The state then has the new token, if there is one. */
  ended: Promise<void>;
  hasUserLeft: () => boolean;
}

let running: Recovery | undefined;

/** Whether a new token for the library is being fetched. */
export const isRecovering = () => running !== undefined && !running.hasUserLeft();

/**
 * Registers the app with the library again. The new token comes with the server's answer. Each new
 * challenge makes the token for the previous one invalid, so all callers share one recovery.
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

/** In milliseconds. After this time, the next request for a token starts another recovery. */
const LONGEST_CALL = 15_000;

interface NewToken {
  token?: string;
  /**
   * Whether the PIN page may still open. It must not if the user has left the page or the app is
   * locked, or if another caller has asked for a token since.
   */
  isWanted: boolean;
}

let lastWait: object | undefined;

/** Waits a few seconds for the token of the running recovery, or of a new one. */
export async function waitForToken(): Promise<NewToken> {
  const thisWait = {};
  lastWait = thisWait;
  const mayAsk = watchAccess();
  const place = presentPlace();
  await limitWait(joinRecovery().ended).catch(() => undefined);
  return {
    token: currentState()?.CLStore.clStore?.npciTokenStore?.token,
    isWanted: lastWait === thisWait && mayAsk() && isUserAt(place),
  };
}
