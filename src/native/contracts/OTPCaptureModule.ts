export interface OTPCaptureModule {
  /** The app hashes that mark an SMS as meant for this app. Only Android has any. */
  getAppHash: () => Promise<string[]>;
}
