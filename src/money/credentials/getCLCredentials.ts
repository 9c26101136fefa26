import { RiloUpiCallbackType, type RiloUpiCallback } from '@/native/contracts/npciLibrary';
import type { Action } from '@/network/wire/action';
import type { CredDetails } from '@/network/wire/npci';
import { triggerUPILiteLifeCycleEvent } from '@/npci/npciEvents';
import { retrieveNPCIKey, retrieveNPCIToken } from '@/npci/storedCredentials';
import { EventManager } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { now } from '@/platform/chance';
import { getCurrentTimestamp } from '@/platform/time/timestamps';
import { sayFailed } from '@/platform/ui/sayFailed';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';
import { watchForReset } from '@/session/session';
import { NOT_OPENED, openUpiPinPage } from './openUpiPinPage';
import { isAbort } from './pinPageReports';
import { isRecovering, recoverCL, waitForToken } from './recovery';

/**
 * Asks for the PIN that a change of the on-device wallet needs. It waits for as long as the user
 * takes, and brings the credential block, or nothing where there is none.
 */
export async function getCLCredentials(credDetails: CredDetails): Promise<unknown> {
  const hasUserLeft = watchForReset();
  const request = await completed(credDetails);
  const end = request && (await endOfCapture(request));
  if (!end) {
    return undefined;
  }
  const { callbackType, error, credentialResultCode, credentialResultData } = end;
  if (error || failures.has(callbackType)) {
    const detail = `${callbackType}: ${JSON.stringify(error)}`;
    triggerUPILiteLifeCycleEvent(EVENT_TYPE.UPI_LITE_GET_CL_CRED_FAILURE, { detail });
    if (!hasUserLeft()) {
      followFailure(callbackType, error);
    }
    return undefined;
  }
  if (credentialResultCode === NOT_OPENED && !hasUserLeft()) {
    sayNotRegistered();
  }
  if (credentialResultData) {
    // The wallet's state is worth a moment, never the PIN.
    await limitWait(Promise.resolve(makeUpcall('updateBoundState'))).catch(() => undefined);
  }
  return credentialResultData;
}

/**
 * The library says itself what it thinks of an expired or missing token. One that is on its way is
 * waited for; nothing comes back when the user has moved on by then.
 */
async function completed(credDetails: CredDetails): Promise<CredDetails | undefined> {
  const [key, stored] = await Promise.all([retrieveNPCIKey(), retrieveNPCIToken()]);
  let token = stored?.token;
  if (!token && isRecovering()) {
    const awaited = await waitForToken();
    if (!awaited.isWanted) {
      return undefined;
    }
    token = awaited.token;
  }
  return {
    ...(key && Number(key.expiry) > now() && { npciKey: key.key }),
    ...credDetails,
    txnTimestamp: getCurrentTimestamp(),
    token,
  };
}

/** What the library reports last; nothing where another capture has taken its page. */
function endOfCapture(request: CredDetails): Promise<RiloUpiCallback | undefined> {
  return new Promise((resolve) => {
    const stop = openUpiPinPage(request, {
      hear: (report) => {
        const { callbackType, lifecycleState } = report;
        const isEnd = callbackType === RILO_UPI_CREDENTIAL_CALLBACK || failures.has(callbackType);
        if (isEnd || lifecycleState === 'destroyed') {
          stop();
          resolve(report);
        }
      },
      onReplaced: () => resolve(undefined),
    });
  });
}

const { RILO_UPI_CREDENTIAL_CALLBACK, RILO_UPI_ERROR_CALLBACK, RILO_UPI_LITE_ERROR_CALLBACK } =
  RiloUpiCallbackType;
const failures: ReadonlySet<string> = new Set([
  RILO_UPI_ERROR_CALLBACK,
  RILO_UPI_LITE_ERROR_CALLBACK,
]);

function followFailure(callbackType: string, error?: string): void {
  const isCancelled = isAbort(error);
  // An error of the wallet doesn't mean that the token is bad.
  if (!isCancelled && callbackType !== RILO_UPI_LITE_ERROR_CALLBACK) {
    void recoverCL();
  }
  if (!isCancelled || callbackType === RILO_UPI_CREDENTIAL_CALLBACK) {
    sayNotRegistered();
  }
}

const sayNotRegistered = () => sayFailed('Registration failed, please try again');

/** The click event of an action that follows the library's work. */
export function triggerPostExecuteEvent({ tracking }: Action): void {
  if (tracking && Object.keys(tracking).length > 0) {
    EventManager.triggerEvent({ en: `${tracking.ck ?? ''}_wd_it`, ...tracking });
  }
}
