/** Tells by `APP_STATE_EVENT` whether the app is in front. It has no calls. */
export type AppStateMonitor = Record<never, never>;

export type AppStateName = 'active' | 'background' | 'inactive';

/**
 * Raised with the new `AppStateName` when it changes. A new listener is also called with the
 * current state, before the function that adds it returns.
 */
export const APP_STATE_EVENT = 'change';

export interface ActivityStateModule {
  /** From then on, the user has to unlock the app after it was away for this many milliseconds. */
  enableBiometricReinit: (interval: number) => Promise<void>;
  disableBiometricReinit: () => Promise<void>;
  /** iOS: returns the link that started the app. */
  getLaunchProperties: () => Promise<{ initialUrl?: string }>;
  /** Starts `ACTIVITY_STOP_EVENT`. It is raised until each start has been followed by a stop. */
  startToEmitStopEvent: () => Promise<void>;
  stopToEmitEmitStopEvent: () => Promise<void>;
}

/** Raised without a payload when the app's screen is stopped. */
export const ACTIVITY_STOP_EVENT = 'ActivityStopEvent';
/** Raised when the phone covers the app until the user unlocks it. */
export const BIOMETRIC_REINIT_EVENT = 'BiometricReinitEvent';
/** Raised when the user has unlocked the app and it is no longer covered. */
export const AUTH_COMPLETED_EVENT = 'onAuthCompleted';
/** Android: raised with a flat record about the app's activity, which is sent to analytics. */
export const ACTIVITY_EVENT = 'onActivityEvent';

/** The picture that covers the app while it is starting. */
export interface SplashScreen {
  /**
   * Keeps the picture until `hide` is called. This has to be called before the app is drawn for the
   * first time. Otherwise, the picture disappears then, although the app has nothing to show yet.
   */
  keep: () => Promise<void>;
  /** Removes the picture. Later calls have no effect. */
  hide: () => Promise<void>;
}

/** The hardware back key, which only Android phones have. It has no calls. */
export type BackKey = Record<never, never>;

/** Raised without a payload at each press. The system's own reaction to the key is turned off. */
export const BACK_KEY_PRESS = 'backKeyPress';
