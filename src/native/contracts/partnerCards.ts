/** The card partner's screens, which open over the app and know their user by a handshake. */
export interface UpswingSdkModule {
  invokeUpswing: () => Promise<void>;
  initializeSdkViaDeepLink: (deeplink: string) => Promise<void>;
  /** Both values come from the backend, for the partner alone. */
  upswingSuccess: (ici: string, gst: string) => Promise<void>;
  upswingFailure: () => Promise<void>;
  /** The card's number and expiry, joined by "#". */
  copyCardDetailOfUser: (deeplink: string) => Promise<string>;
  logout: () => Promise<void>;
}

/** The partner asks who the user is. */
export const HANDSHAKE_EVENT = 'upswingApiCall';
export const PARTNER_CLOSED_EVENT = 'UpswingSDKClosed';
