/**
 * The card partner's screens, which open over the app. They learn by a handshake who the user is.
 */
export interface UpswingSdkModule {
  /** Opens the partner's first screen. If this rejects, the app tells the user. */
  invokeUpswing: () => Promise<void>;
  /** Opens the screen for a link of the partner. Android and iOS have different links. */
  initializeSdkViaDeepLink: (deeplink: string) => Promise<void>;
  /**
   * The app answers each `HANDSHAKE_EVENT` with this call or with `upswingFailure`. Both values
   * come from the backend and are meant for the partner, so they are passed on unchanged.
   */
  upswingSuccess: (ici: string, gst: string) => Promise<void>;
  upswingFailure: () => Promise<void>;
  /**
   * Returns the card's number and expiry date, separated by "#", such as "6521000000002003#1228".
   * Rejects if the user has no card or isn't signed in at the partner. Then the app opens the
   * partner's screens.
   */
  copyCardDetailOfUser: (deeplink: string) => Promise<string>;
  /** Signs the user out at the partner. The app also calls this if nobody is signed in. */
  logout: () => Promise<void>;
}

/**
 * Raised without a payload when the partner asks who the user is. The partner waits for the answer.
 */
export const HANDSHAKE_EVENT = 'upswingApiCall';
/** Raised without a payload when the user has returned to the app. */
export const PARTNER_CLOSED_EVENT = 'UpswingSDKClosed';
