export interface ActivityStateModule {
  /** Has the user unlock the app again after it was away for that many milliseconds. */
  enableBiometricReinit: (interval: number) => Promise<void>;
  disableBiometricReinit: () => Promise<void>;
  /** iOS: the address that started the app. */
  getLaunchProperties: () => Promise<{ initialUrl?: string }>;
  /** Counts its callers: events end when each start has been followed by a stop. */
  startToEmitStopEvent: () => Promise<void>;
  stopToEmitEmitStopEvent: () => Promise<void>;
}

/** Raised when the app's screen is stopped; no payload. */
export const ACTIVITY_STOP_EVENT = 'ActivityStopEvent';
/** The phone has covered the app until the user unlocks it. */
export const BIOMETRIC_REINIT_EVENT = 'BiometricReinitEvent';
/** The user has unlocked the app; it is uncovered. */
export const AUTH_COMPLETED_EVENT = 'onAuthCompleted';
/** Android: a flat record about the app's activity, for analysis. */
export const ACTIVITY_EVENT = 'onActivityEvent';
