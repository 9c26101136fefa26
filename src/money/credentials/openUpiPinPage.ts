import {
  RiloUpiCallbackType,
  RiloUpiConstants,
  type RiloUpiCallback,
} from '@/native/contracts/npciLibrary';
import { onNativeEvent } from '@/native/nativeModule';
import type { CredDetails } from '@/network/wire/npci';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { limitWait, NoAnswer } from '@/platform/async';

/** Who waits for a PIN page. */
interface Capture {
  hear: (report: RiloUpiCallback) => void;
  /** Another capture has taken the page, so that no more is heard. */
  onReplaced: () => void;
}

let live: { stop: () => void; onReplaced: () => void } | undefined;

/** Whether somebody hears what the library reports. */
export const isCaptureLive = () => live !== undefined;

/**
 * Has the library open its PIN page; what comes of it is heard until the returned function is
 * called. No report says which page it is of, so there is one capture at a time in the whole app.
 */
export function openUpiPinPage(request: CredDetails, { hear, onReplaced }: Capture): () => void {
  const earlier = live;
  earlier?.stop();
  let hasReported = false;
  const stopListening = onNativeEvent<RiloUpiCallback>(
    'RiloUpiHandlerModule',
    RiloUpiConstants.RILO_UPI_CALLBACK,
    (report) => {
      hasReported = true;
      hear(report);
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
      hear(notOpened);
    }
  });
  earlier?.onReplaced();
  return capture.stop;
}

/** Slow phones take their time; a page that came after this would be heard by nobody. */
const LONGEST_OPENING = 15_000;

/** The result code of a page that the library has not opened. */
export const NOT_OPENED = 'CALL_FAILED';

/** The message of a call that failed stays out: it may repeat the request with its token. */
const notOpened: RiloUpiCallback = {
  callbackType: RiloUpiCallbackType.RILO_UPI_CREDENTIAL_CALLBACK,
  credentialResultCode: NOT_OPENED,
};
