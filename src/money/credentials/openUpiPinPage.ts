import {
  RiloUpiCallbackType,
  RiloUpiConstants,
  type RiloUpiCallback,
} from '@/native/contracts/npciLibrary';
import { onNativeEvent } from '@/native/nativeModule';
import type { CredDetails } from '@/network/wire/npci';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { limitWait, NoAnswer } from '@/platform/async';

/** A caller that waits for a credential from the PIN page. */
interface Capture {
  onReport: (report: RiloUpiCallback) => void;
  /** Another capture has begun, so this one gets no more reports. */
  onReplaced: () => void;
}

let live: { stop: () => void; onReplaced: () => void } | undefined;

/** Whether a capture is waiting for reports of the library. */
export const isCaptureLive = () => live !== undefined;

/**
 * Has the library open its PIN page, and passes its reports on until the returned function is
 * called. The reports don't say which page they come from, so the whole app has only one capture at
 * a time.
 */
export function openUpiPinPage(
  request: CredDetails,
  { onReport, onReplaced }: Capture,
): () => void {
  const earlier = live;
  earlier?.stop();
  let hasReported = false;
  const stopListening = onNativeEvent<RiloUpiCallback>(
    'RiloUpiHandlerModule',
    RiloUpiConstants.RILO_UPI_CALLBACK,
    (report) => {
      hasReported = true;
      onReport(report);
    },
  );
  const capture = {
    stop: () => {
      stopListening();
      if (live === capture) {
        live = undefined;
      }
    },
    onReplaced,
  };
  live = capture;
  limitWait(RiloUpiHandler.getCLCredentials(request), LONGEST_OPENING).catch((error: unknown) => {
    const isPageUp = hasReported && error instanceof NoAnswer;
    if (live === capture && !isPageUp) {
      onReport(notOpened);
    }
  });
  earlier?.onReplaced();
  return capture.stop;
}

/** How long the page may take on a slow phone. Reports of a page that opens later are ignored. */
const LONGEST_OPENING = 15_000;

/** The result code if the library hasn't opened its page. */
export const NOT_OPENED = 'CALL_FAILED';

/** Leaves out the message of the failed call, which may contain the request with its token. */
const notOpened: RiloUpiCallback = {
  callbackType: RiloUpiCallbackType.RILO_UPI_CREDENTIAL_CALLBACK,
  credentialResultCode: NOT_OPENED,
};
