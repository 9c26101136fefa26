import { RiloUpiCallbackType } from '@/native/contracts/npciLibrary';
import type { Action } from '@/network/wire/action';
import type { CredDetails } from '@/network/wire/npci';
import { deleteCLScreenState, updateCLScreenState } from '@/npci/CLContextSlice';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { dispatch } from '@/platform/storeRef';
import type { CaptureRef } from '@/serverPages/actions/ActionInvocation';
import { useCaptureRef } from '@/serverPages/actions/useActionHandler';
import { isCaptureLive, openUpiPinPage } from './openUpiPinPage';
import { effectsOfReport, type CaptureListener, type ReportEffects } from './pinPageReports';
import { recoverCL, waitForToken } from './recovery';

/** Asks for the user's UPI PIN on behalf of one view. */
export function useCLActivity() {
  const capture = useCaptureRef();
  return {
    launchCLActivity: (request: CredDetails, action: Action, listener: CaptureListener) =>
      launchCLActivity(capture, request, action, listener),
    recoverCL,
    verifyCLParams,
  };
}

/** Why a capture has failed: the server has brought no token in time. */
const NO_TOKEN = 'NO NPCI Token Found';

/**
 * Opens the library's PIN page for what an action needs; a request without a token waits a moment for
 * a new one. The listener hears how it ends, unless its view is gone by then or has asked again.
 */
export async function launchCLActivity(
  view: CaptureRef,
  asked: CredDetails,
  action: Action,
  listener: CaptureListener,
): Promise<void> {
  if (view.current === null) {
    return;
  }
  view.current?.();
  let isAwaited = true;
  let stop = () => {};
  view.current = () => {
    isAwaited = false;
    stop();
    markPageAsGone();
  };

  reportIncomplete(asked);
  let request = asked;
  if (!asked.token) {
    const { token, isWanted } = await waitForToken();
    if (!isAwaited) {
      return;
    }
    if (!token || !isWanted) {
      if (isWanted) {
        listener.onError(NO_TOKEN);
      }
      listener.onFailure(isWanted ? NO_TOKEN : 'LIFECYCLE_DESTROYED');
      return;
    }
    request = { ...asked, token };
  }

  const informed = namingTransaction(listener, request);
  const runEffects = async ({ isLast, event, needsToken, tell, isPageUp }: ReportEffects) => {
    if (isLast) {
      stop();
    }
    if (event) {
      EventManager.triggerGenericClientEvent(event, event.sinks);
    }
    if (needsToken) {
      await recoverCL();
    }
    if (isAwaited) {
      tell?.(informed);
    }
    if (isPageUp) {
      dispatch(updateCLScreenState());
    } else if (isPageUp === false) {
      markPageAsGone();
    }
  };
  stop = openUpiPinPage(request, {
    hear: (report) => void runEffects(effectsOfReport(report, action.type)),
    onReplaced: () => {
      // The page of the new capture is not up yet.
      dispatch(deleteCLScreenState());
      void runEffects(effectsOfReport(pageIsGone));
    },
  });
}

/** The details of a failure also tell what it was that failed. */
function namingTransaction(listener: CaptureListener, request: CredDetails): CaptureListener {
  const txnId = JSON.stringify(request.txnId);
  const transactionType = JSON.stringify(request.credType);
  return {
    ...listener,
    onFailure: (reason, details) =>
      listener.onFailure(reason, { txnId, transactionType, ...details }),
  };
}

const pageIsGone = {
  callbackType: RiloUpiCallbackType.RILO_UPI_LIFECYCLE_CALLBACK,
  lifecycleState: 'destroyed',
};

/** A capture that has begun since then says itself whether its page is up. */
function markPageAsGone(): void {
  if (!isCaptureLive()) {
    dispatch(deleteCLScreenState());
  }
}

/** The library is asked all the same, and says what it misses. */
function reportIncomplete(request: CredDetails): void {
  if (!verifyCLParams(request)) {
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.TRANSACTION_EVENT,
        eventName: EVENT_TYPE.INVALID_CL_INPUT_ARGS,
        params: { clCredType: JSON.stringify(request.credType) },
      },
      ['Vurorov', 'Relic'],
    );
  }
}

/** Whether a request has what the library can't do without. */
export function verifyCLParams(request: CredDetails): boolean {
  const { credType, txnId, mobileNumber, payerAddr, payeeAddr } = request;
  return [credType?.[0], txnId?.[0], mobileNumber, payerAddr, payeeAddr].every(Boolean);
}
