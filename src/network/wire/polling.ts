import type { Action } from './action';
import type { ActionResponseContext } from './answer';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type { ImageValue, RichTextValue } from './value';

/** A screen that waits until the server has finished something. */
export interface LoadingWidgetData {
  items?: LoadingDetailItem[];
  pollingContext?: PollingContext;
  /** The texts and pictures of the steps, for the screen that lists them. */
  loadingBody?: Partial<Record<LoadingStatus, LoadingBodyContent>>;
}

export interface LoadingDetailItem {
  /** Its size alone counts: the app chooses the animation. */
  image?: Pick<ImageValue, 'height' | 'width' | 'style'>;
  title?: LoadingText;
  subTitle?: LoadingText;
}

interface LoadingText {
  text?: string;
  style?: ServerTextStyle;
  containerStyle?: ServerViewStyle;
}

export type LoadingStatus = 'PROCESSING' | 'SUCCESS';

export interface LoadingBodyContent {
  image?: ImageValue;
  title?: RichTextValue;
}

/** How a waiting screen asks the server whether something has finished. */
export interface PollingContext {
  /** What is waited for. The app makes a difference only for a `PollingType`. */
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
  statusMap?: StatusMapEntry[];
}

export interface StatusMapEntry {
  /** A `LoadingStatus`. */
  status?: string;
  text?: string;
}
