import type { Action } from './action';
import type { ActionResponseContext } from './answer';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type { ImageValue, RichTextValue } from './value';

/** A screen that waits for an operation on the server. */
export interface LoadingWidgetData {
  items?: LoadingDetailItem[];
  pollingContext?: PollingContext;
  /** The texts and pictures of the steps, for screens that list them. */
  loadingBody?: Partial<Record<LoadingStatus, LoadingBodyContent>>;
}

export interface LoadingDetailItem {
  /** Only the size is used, because the app chooses the animation. */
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

/** How a waiting screen asks the server whether an operation has finished. */
export interface PollingContext {
  /** The operation. The app handles only the values of `PollingType` in a special way. */
  pollingType?: string;
  /** Milliseconds from the start of one call to the start of the next. */
  interval?: number;
  /** How long the app waits in total, in milliseconds. Without it, or with 0, there is no limit. */
  threshold?: number;
  statusApi?: StatusApi;
  /** The action that has started the operation. Only its type is used. */
  action?: Pick<Action, 'type'>;
  /** Runs if a call fails or the time is over. */
  fallBackAction?: Action;
  /** For device binding: listen for the SMS that confirms it. */
  clientOtpListenEnabled?: boolean;
  deviceBindingOtpAuthContext?: {
    otpRegex?: string;
    senderIdRegex?: string;
    smsRegex?: string;
  };
  /** Set by the app: the SMS that it has sent was found in the phone's outbox. */
  clientSmsReadFromInbox?: boolean;
}

export interface StatusApi {
  url?: string;
  method?: string;
  postRequestBody?: Record<string, unknown>;
}

/** The `RESPONSE` of a status call. */
export interface PollingStatusResponse {
  success?: boolean;
  /** The operation has finished, and `actionResponseContext` says what comes next. */
  hasStateChanged?: boolean;
  actionResponseContext?: ActionResponseContext;
  /** The steps up to now, for screens that list them. */
  statusMap?: StatusMapEntry[];
}

export interface StatusMapEntry {
  /** A `LoadingStatus`. */
  status?: string;
  text?: string;
}
