import type { Action } from './Action';
import type { ActionResponseContext } from './ActionResponseContext';

/** How a waiting screen asks the server whether something has finished. */
export interface PollingContext {
  /** A `PollingType` value. */
  pollingType?: string;
  /** Milliseconds from the start of one call to the start of the next. */
  interval?: number;
  /** Milliseconds in all; 0 or none: no end. */
  threshold?: number;
  statusApi?: StatusApi;
  /** What started the wait; only its type is read. */
  action?: Pick<Action, 'type'>;
  /** Runs when a call fails or the time is over. */
  fallBackAction?: Action;
  /** Device binding only: listen for the message that confirms it. */
  clientOtpListenEnabled?: boolean;
  deviceBindingOtpAuthContext?: {
    otpRegex?: string;
    senderIdRegex?: string;
    smsRegex?: string;
  };
  /** Written by the app: the message that it sent was found in the phone's outbox. */
  clientSmsReadFromInbox?: boolean;
}

export interface StatusApi {
  url?: string;
  method?: string;
  postRequestBody?: Record<string, unknown>;
}

/** What the envelope of a status call's answer holds. */
export interface PollingStatusResponse {
  success?: boolean;
  /** The wait is over, and `actionResponseContext` says what comes next. */
  hasStateChanged?: boolean;
  actionResponseContext?: ActionResponseContext;
  /** The steps so far, for screens that list them. */
  statusMap?: { status?: string; text?: string }[];
}
