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
 * Asks for the PIN that a change of the UPI Lite wallet needs, however long the user takes. Returns
 * the credential block, or `undefined` if there is none.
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
    // Reading the wallet's state may fail or take too long, but must not cost the PIN.
    await limitWait(Promise.resolve(makeUpcall('updateBoundState'))).catch(() => undefined);
  }
  return credentialResultData;
}

/**
 * Adds the key if it is valid, and the token in any case: the library itself reports a token that
 * is missing or expired. If a new token is being fetched, this waits for it, and returns
 * `undefined` if the PIN page may not open any more.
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

/** The last report of the library, or `undefined` if another capture has begun. */
function endOfCapture(request: CredDetails): Promise<RiloUpiCallback | undefined> {
  return new Promise((resolve) => {
    const stop = openUpiPinPage(request, {
      onReport: (report) => {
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
  // An error of the wallet doesn't mean that the token is invalid.
  if (!isCancelled && callbackType !== RILO_UPI_LITE_ERROR_CALLBACK) {
    void recoverCL();
  }
  if (!isCancelled || callbackType === RILO_UPI_CREDENTIAL_CALLBACK) {
    sayNotRegistered();
  }
}

const sayNotRegistered = () => sayFailed('Registration failed, please try again');

/** Reports the click event of an action that runs after the PIN page. */
export function triggerPostExecuteEvent({ tracking }: Action): void {
  if (tracking && Object.keys(tracking).length > 0) {
    EventManager.triggerEvent({ en: `${tracking.ck ?? ''}_wd_it`, ...tracking });
  }
}
