/** Whether the app is in front; it only raises `APP_STATE_EVENT`. */
export type AppStateMonitor = Record<never, never>;

export type AppStateName = 'active' | 'background' | 'inactive';

/** A new listener hears the current `AppStateName` at once, before the call returns; then changes. */
export const APP_STATE_EVENT = 'change';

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

/** The picture that covers the app while it starts. */
export interface SplashScreen {
  /**
   * Leaves the picture until `hide`. To be called before the first drawing, with which it would go
   * by itself: the app has nothing to show yet.
   */
  keep: () => Promise<void>;
  /** Removes the picture. Later calls change nothing. */
  hide: () => Promise<void>;
}

/** The hardware key that leads back, which only Android phones have. It has no calls. */
export type BackKey = Record<never, never>;

/** Raised at each press, in place of what the system would do by itself; no payload. */
export const BACK_KEY_PRESS = 'backKeyPress';
