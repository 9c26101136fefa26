import type { ClLibraryAction } from './npci';
import type { Tracking } from './tracking';
import type { ImageValue } from './value';

/** Something that the server wants the app to do after a tap, a form, a nudge or an answer. */
export interface Action {
  /** The app runs the types in `ActionTypes` itself, and sends all others to the backend. */
  type: string;
  url?: string;
  /** A `ScreenType`, or "openUrlExternal" to leave the app. */
  screenType?: string;
  loginType?: LoginType;
  /** If it is empty or missing, the action isn't reported. */
  tracking?: Tracking;
  /** If set, the call is sent with hybrid encryption. */
  encryption?: ActionEncryption;
  params?: ActionParams;
  /** Sent by the server, but not used by the app. */
  validationMeta?: unknown;
}

/** The login that an action asks for. */
export type LoginType =
  | 'LOGIN_NOT_REQUIRED'
  | 'LEGACY_LOGIN'
  | 'CHECKOUT_LOGIN'
  | 'TWO_FA_REQUIRED';

export interface ActionEncryption {
  /** RSA public key of the server. */
  publicKey?: string;
  keyId?: string;
}

/**
 * The parameters of an action. Those of a server action are sent back with the call, so other
 * fields are allowed too.
 */
export interface ActionParams {
  /** A `NavigationModeEnums` value; any other text pushes the page. */
  mode?: string;
  navigationMode?: string;
  /** Fetch the page that opens again, even if the app has a copy of it. */
  refresh?: boolean;
  requestContext?: ActionRequestContextParams;
  screenParams?: Record<string, unknown>;
  errorScreenType?: string;
  isConsentDataRequired?: boolean;
  /** Send the call with symmetric encryption. */
  dexcEnabled?: boolean;
  clLibraryAction?: ClLibraryAction;
  /** Runs when the NPCI library has finished. */
  postExecuteAction?: Action;
  callbackAction?: Action;
  dataAction?: { shareContext?: ShareContext };
  [field: string]: unknown;
}

/** Sent with the fetch of the page that the action opens. Some fields also change its screen. */
interface ActionRequestContextParams {
  url?: string;
  hideNativeNavbar?: boolean;
  preventScreenCapture?: boolean;
  [field: string]: unknown;
}

/** The user's own QR code, and what is printed around it. */
export interface OwnCodeDetails {
  /** The text to encode. */
  qrString?: string;
  /** In rupees. Without it, or with 0, no amount is printed. */
  amount?: number;
  currency?: string;
  payeeName?: string;
  payeeUpiId?: string;
}

/** The content that a share action shares. */
export interface ShareContext extends OwnCodeDetails {
  text?: { text?: string };
  image?: ImageValue;
  /** The picture itself, used in place of `image`. */
  base64ImageString?: string;
  /** Share directly with one app, and there with one number. */
  shareSingle?: boolean;
  shareSocialType?: string;
  shareMobileNumber?: string;
  shareType?: ShareType;
}

/** Shares the code on screen, the whole screen, or the context's own text and picture. */
export type ShareType = 'QR' | 'SCREENSHOT' | 'NATIVE';

/** The content of the share sheet. */
export interface ShareRequest {
  title?: string;
  message?: string;
  /** Address of a picture; a `data:` address carries the picture itself. */
  url?: string;
  /** Share directly with one app, and there with one number. */
  shareSingle?: boolean;
  social?: string;
  mobileNumber?: string;
}
