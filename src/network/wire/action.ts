import type { ClLibraryAction } from './npci';
import type { Tracking } from './tracking';
import type { ImageValue } from './value';

/** What a tap, a form, a nudge or an answer makes the app do. */
export interface Action {
  /** One of `ActionTypes` runs on the device; every other type goes to the backend. */
  type: string;
  url?: string;
  /** A `ScreenType`, or "openUrlExternal" to leave the app. */
  screenType?: string;
  loginType?: LoginType;
  /** `{}` or none: the action is not reported. */
  tracking?: Tracking;
  /** Asks for the hybrid encrypted form of the call. */
  encryption?: ActionEncryption;
  params?: ActionParams;
  /** Set by the server, read by nobody here. */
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
 * The action's own parameters. Those of a server action travel back with the call, so any further
 * field is allowed.
 */
export interface ActionParams {
  /** A `NavigationModeEnums` value; any other text pushes the page. */
  mode?: string;
  navigationMode?: string;
  /** The page that opens is fetched again even when a copy is at hand. */
  refresh?: boolean;
  requestContext?: ActionRequestContextParams;
  screenParams?: Record<string, unknown>;
  errorScreenType?: string;
  isConsentDataRequired?: boolean;
  /** Asks for the symmetric text form of the call. */
  dexcEnabled?: boolean;
  clLibraryAction?: ClLibraryAction;
  /** Follows once the NPCI library is done. */
  postExecuteAction?: Action;
  callbackAction?: Action;
  dataAction?: { shareContext?: ShareContext };
  [field: string]: unknown;
}

/** Goes with the fetch of the page that the action opens; some fields also shape its screen. */
interface ActionRequestContextParams {
  url?: string;
  hideNativeNavbar?: boolean;
  preventScreenCapture?: boolean;
  [field: string]: unknown;
}

/** The user's own code, with what is printed around it. */
export interface OwnCodeDetails {
  /** The text to encode. */
  qrString?: string;
  /** In rupees; none or 0 prints none. */
  amount?: number;
  currency?: string;
  payeeName?: string;
  payeeUpiId?: string;
}

/** What a share action gives away. */
export interface ShareContext extends OwnCodeDetails {
  text?: { text?: string };
  image?: ImageValue;
  /** A ready picture; wins over `image`. */
  base64ImageString?: string;
  /** Straight to one app, and there to one number. */
  shareSingle?: boolean;
  shareSocialType?: string;
  shareMobileNumber?: string;
  shareType?: ShareType;
}

/** What is shared: the code on screen, the whole screen, or the context's own text and picture. */
export type ShareType = 'QR' | 'SCREENSHOT' | 'NATIVE';

/** What the share sheet is opened with. */
export interface ShareRequest {
  title?: string;
  message?: string;
  /** Address of a picture; a `data:` address carries the picture itself. */
  url?: string;
  /** Straight to one app, and there to one number. */
  shareSingle?: boolean;
  social?: string;
  mobileNumber?: string;
}
