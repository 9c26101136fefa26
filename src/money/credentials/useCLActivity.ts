import { RiloUpiCallbackType } from '@/native/contracts/npciLibrary';
import type { Action } from '@/network/wire/action';
import type { CredDetails } from '@/network/wire/npci';
import { deleteCLScreenState, updateCLScreenState } from '@/npci/CLContextSlice';
import { EventManager, reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { dispatch } from '@/platform/storeRef';
import type { CaptureRef } from '@/serverPages/actions/ActionInvocation';
import { useCaptureRef } from '@/serverPages/actions/useActionHandler';
import { isCaptureLive, openUpiPinPage } from './openUpiPinPage';
import { effectsOfReport, type CaptureListener, type ReportEffects } from './pinPageReports';
import { recoverCL, waitForToken } from './recovery';

/** Lets a view ask for the user's UPI PIN. The request ends with the view. */
export function useCLActivity() {
  const capture = useCaptureRef();
  return {
    launchCLActivity: (request: CredDetails, action: Action, listener: CaptureListener) =>
      launchCLActivity(capture, request, action, listener),
    recoverCL,
    verifyCLParams,
  };
}

/** The reason of a failure because the server has sent no token in time. */
const NO_TOKEN = 'NO NPCI Token Found';

/**
 * Opens the library's PIN page for an action. A request without a token waits a few seconds for a
 * new one. The listener isn't called any more once its view has closed or has asked again.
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

  const listenerWithIds = withTransactionIds(listener, request);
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
      tell?.(listenerWithIds);
    }
    if (isPageUp) {
      dispatch(updateCLScreenState());
    } else if (isPageUp === false) {
      markPageAsGone();
    }
  };
  stop = openUpiPinPage(request, {
    onReport: (report) => void runEffects(effectsOfReport(report, action.type)),
    onReplaced: () => {
      // The page of the new capture hasn't opened yet.
      dispatch(deleteCLScreenState());
      void runEffects(effectsOfReport(pageIsGone));
    },
  });
}

/** Adds the ids of the transaction to the details of a failure. */
function withTransactionIds(listener: CaptureListener, request: CredDetails): CaptureListener {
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

/** Does nothing if another capture has begun since, because the state then describes its page. */
function markPageAsGone(): void {
  if (!isCaptureLive()) {
    dispatch(deleteCLScreenState());
  }
}

/**
 * Only reports a request with missing fields. The library still gets it, and says what is wrong.
 */
function reportIncomplete(request: CredDetails): void {
  if (!verifyCLParams(request)) {
    reportEvent('TRANSACTION', EVENT_TYPE.INVALID_CL_INPUT_ARGS, ['Vurorov', 'Relic'], {
      clCredType: JSON.stringify(request.credType),
    });
  }
}

/** Whether a request has all fields that the library needs. */
export function verifyCLParams(request: CredDetails): boolean {
  const { credType, txnId, mobileNumber, payerAddr, payeeAddr } = request;
  return [credType?.[0], txnId?.[0], mobileNumber, payerAddr, payeeAddr].every(Boolean);
}
