import type { ToastType } from '@/designsystem/feedback/ToastType';
import type { ResponsePageType } from '@/network/vocabulary/ResponsePageType';
import type { Action } from './Action';
import type { ClLibraryAction } from './ClLibraryAction';
import type { IntentPayData } from './IntentCloseData';
import type { PollingContext } from './PollingContext';
import type { Tracking } from './Tracking';

/** Any answer may lead on to an action, be reported, and name the form fields that it refuses. */
interface CommonFields {
  action?: Action;
  tracking?: Tracking;
  /** The server's message for each refused form field. */
  errorMap?: Record<string, string>;
}

/** A step for the NPCI library, and what follows it. */
interface LibraryStep {
  clLibraryAction?: ClLibraryAction;
  postExecuteAction?: Action;
  /** Asks for another OTP while the library waits for one. */
  resendOtpAction?: Action;
}

interface LibraryBalanceStep {
  clLibraryAction?: ClLibraryAction;
  /** Runs before the library does. */
  navigationAction?: Action;
  clPostExecuteAction?: Action;
}

interface IntentOutcome {
  closeIntentData?: IntentPayData;
  /** Milliseconds until the payment's screen closes. */
  pageTimeout?: number;
}

/** The fields of the answers that have some of their own; all others may ask for a library step. */
interface FieldsByType {
  DEFAULT_ACTION_RESPONSE: object;
  INTENT_ACTION_RESPONSE: IntentOutcome;
  IN_APP_INTENT_ACTION_RESPONSE: IntentOutcome;
  FAILED_TXN_RESPONSE: {
    /** The payee, and how it was given. */
    dataMap?: { paymentAddress?: string; mode?: string };
    errorTitle?: string;
    errorDescription?: string;
    errorCode?: string;
    remarks?: string;
    /** The account that was to pay. */
    bankAccountUniqueId?: string;
    primaryCta?: string;
    secondaryCta?: string;
    tertiaryCta?: string;
  };
  TOAST_MESSAGE: { toastMessage?: string; toastImage?: string; toastType?: ToastType };
  PAGE_REFRESH_ACTION_RESPONSE: object;
  LOGIN_V2: { retUrl?: string; cvpEnabled?: boolean };
  LOGIN_ID_VERIFY_V2: { landingPageAction?: { originalUrl?: string } };
  LOGIN_VERIFY_V2: object;
  KVLOGIN__LOGOUT_ACTION_RESPONSE: object;
  KVUPI__CLIENT_MPIN_ACTION_RESPONSE: {
    /** "/set-app-pin" or "/change-app-pin". */
    clientUri?: string;
    postMpinExecutionAction?: Action;
  };
  CLIENT_SET_APP_PIN: object;
  CLIENT_SEND_MESSAGE: {
    messageContent?: string;
    /** The number that the message goes to. */
    networkProvider?: string;
    /** The SIM that sends it. */
    subscriptionId?: string;
    readMessageFromInbox?: boolean;
    postExecuteAction?: Action;
  };
  TIMER_KEY_VALUE_ACTION_RESPONSE: {
    clientTimer?: boolean;
    timerKeyType?: string;
    /** How long the timer runs, in milliseconds. */
    expiryTimeMS?: number;
  };
  KVCBC__UPSWING_INVOKE_SDK: { ici?: string; gst?: string };
  CLIENT_UPDATE_CL_GET_BALANCE_ACTION: LibraryBalanceStep;
  UPDATE_POLLING_CONTEXT_RESPONSE: {
    /** Only its `statusApi` counts: the next status call. */
    updatedPollingContext?: Pick<PollingContext, 'statusApi'>;
  };
}

/**
 * What an action led to: the next step of the app, by `type`. The server also knows types that
 * this app doesn't; they arrive here all the same and have no effect of their own.
 */
export type ActionResponseContext<Type extends ResponsePageType = ResponsePageType> = {
  [T in Type]: { type: T } & CommonFields &
    (T extends keyof FieldsByType ? FieldsByType[T] : LibraryStep);
}[Type];
