import type { ToastType } from '@/designsystem/feedback/Snackbar';
import type { Action } from './action';
import type { DataSyncResponse } from './dataSync';
import type { PaginationAnswer } from './list';
import type { ClLibraryAction } from './npci';
import type { FailedTxnResponseContext, IntentPayData } from './payment';
import type { PollingContext, StatusApi } from './polling';
import type { SearchResultCard } from './search';
import type { Session } from './session';
import type { Tracking, TrackingContext } from './tracking';

/** The body of all answers of the backend. */
export interface ResponseEnvelope<Response = unknown> {
  RESPONSE?: Response;
  SESSION?: Session;
  'REQUEST-ID'?: string;
}

/** The `RESPONSE` of an action call. */
export interface ActionResponse {
  /** `dataSyncResponses` are only used if this is true. */
  actionSuccess?: boolean;
  actionResponseContext?: ActionResponseContext | FieldAnswer;
  trackingContext?: TrackingContext;
  dataSyncResponses?: DataSyncResponse[];
  errorMessage?: string;
}

/** The answer to a form field or a list. It has no type, so the app opens no page for it. */
export interface FieldAnswer extends PaginationAnswer {
  type?: undefined;
  /** City of a pincode. */
  city?: string;
  state?: string;
  /** Suggestions for the text that the user is typing. */
  suggestions?: SearchBoxSuggestion[];
  /** The results of a search. */
  searchResults?: SearchResultCard[];
  errorMap?: undefined;
  tracking?: undefined;
  action?: undefined;
}

export interface SearchBoxSuggestion {
  id: string;
  title: string;
}

/** The fields that all answers may have. */
interface CommonFields {
  action?: Action;
  tracking?: Tracking;
  /** An error message for each form field that the server refuses. */
  errorMap?: Record<string, string>;
}

/** A step for the NPCI library, and the actions that follow it. */
interface LibraryStep {
  clLibraryAction?: ClLibraryAction;
  postExecuteAction?: Action;
  /** Requests another OTP while the library waits for one. */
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

/** The fields of some answer types. All other types may have the fields of `LibraryStep`. */
interface FieldsByType {
  DEFAULT_ACTION_RESPONSE: object;
  INTENT_ACTION_RESPONSE: IntentOutcome;
  IN_APP_INTENT_ACTION_RESPONSE: IntentOutcome;
  FAILED_TXN_RESPONSE: FailedTxnResponseContext;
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
    /** The phone number that the message is sent to. */
    networkProvider?: string;
    /** The SIM card that sends the message. */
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
    /** Only `statusApi` is used. It describes the next status call. */
    updatedPollingContext?: Pick<PollingContext, 'statusApi'>;
  };
  OCTET_STREAM_DOWNLOAD_RESPONSE_PAGE_CLOSE: {
    /** How to download the document. */
    api?: StatusApi;
    /** After the document was saved, close its page and show a message. */
    showToast?: boolean;
  };
}

/**
 * The result of an action. Its `type` decides what the app does next. The server may also send
 * types that this app doesn't know, and these have no effect.
 */
export type ActionResponseContext<Type extends ResponsePageType = ResponsePageType> = {
  [T in Type]: { type: T } & CommonFields &
    (T extends keyof FieldsByType ? FieldsByType[T] : LibraryStep);
}[Type];

/** The answer types that the app knows. */
export type ResponsePageType =
  | 'DEFAULT_ACTION_RESPONSE'
  | 'INTENT_ACTION_RESPONSE'
  | 'IN_APP_INTENT_ACTION_RESPONSE'
  | 'FAILED_TXN_RESPONSE'
  | 'TOAST_MESSAGE'
  | 'PAGE_REFRESH_ACTION_RESPONSE'
  | 'LOGIN_V2'
  | 'LOGIN_ID_VERIFY_V2'
  | 'KVLOGIN__LOGOUT_ACTION_RESPONSE'
  | 'KVUPI__CLIENT_MPIN_ACTION_RESPONSE'
  | 'CLIENT_SET_APP_PIN'
  | 'CLIENT_SEND_MESSAGE'
  | 'TIMER_KEY_VALUE_ACTION_RESPONSE'
  | 'KVCBC__UPSWING_INVOKE_SDK'
  | 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK'
  | 'CLIENT_REGISTER_CL_SYNC_ARPC_GET_BALANCE_ACTION'
  | 'KVUPI__UPI_LITE_REGISTER_ARPC'
  | 'CLIENT_UPDATE_CL_GET_BALANCE_ACTION'
  | 'CLIENT_DEREGISTER_LITE_CL_ACTION'
  | 'UPDATE_POLLING_CONTEXT_RESPONSE'
  | 'CLIENT_REGISTER_CL_CREATE_TOPUP_ACTION'
  | 'SYNC_LITE_ARPC_AND_CL_ACTION'
  | 'UPI_LITE_KEYS_ROTATION_INIT'
  | 'UPI_LITE_KEYS_ROTATION'
  | 'UPI_LITE_CLIENT_INIT_SYNC'
  | 'CLIENT_BIND_CL_FOR_LITE_REACTIVATION_AND_NAVIGATION'
  | 'CLIENT_BIND_CL_FOR_LITE_REACTIVATION_AND_UPDATE_BALANCE'
  | 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_MANUAL_REACTIVATION'
  | 'OCTET_STREAM_DOWNLOAD_RESPONSE_PAGE_CLOSE'
  // The next types have no step of their own, and are handled like any other answer.
  | 'LOGIN_VERIFY_V2'
  | 'KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT'
  | 'KVUPI__CL_ACTION'
  | 'KVUPI_LITE_DEREGISTER_CRED_BLOCK';
