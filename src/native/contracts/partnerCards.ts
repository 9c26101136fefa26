/** The card partner's screens, which open over the app and know their user by a handshake. */
export interface UpswingSdkModule {
  /** Opens the partner's first screen. Where it can't be opened, the user is told. */
  invokeUpswing: () => Promise<void>;
  /** Opens the screen that the partner's own link names; each system has links of its own. */
  initializeSdkViaDeepLink: (deeplink: string) => Promise<void>;
  /**
   * One of these two answers each `HANDSHAKE_EVENT`. Both values come from the backend, for the partner
   * alone: they go there as they are.
   */
  upswingSuccess: (ici: string, gst: string) => Promise<void>;
  upswingFailure: () => Promise<void>;
  /**
   * The card's number and expiry, joined by "#": "6521000000002003#1228". Rejects where the user has no
   * card or isn't signed in there; the app then opens the partner's screens.
   */
  copyCardDetailOfUser: (deeplink: string) => Promise<string>;
  /** Forgets the user, also when nobody is signed in. */
  logout: () => Promise<void>;
}

/** The partner asks who the user is, and waits for the answer. Without payload, like the next one. */
export const HANDSHAKE_EVENT = 'upswingApiCall';
/** The user is back in the app. */
export const PARTNER_CLOSED_EVENT = 'UpswingSDKClosed';
