export interface ActivityStateModule {
  /** Counts its callers: events end when each start has been followed by a stop. */
  startToEmitStopEvent: () => Promise<void>;
  stopToEmitEmitStopEvent: () => Promise<void>;
}

/** Raised when the app's screen is stopped; no payload. */
export const ACTIVITY_STOP_EVENT = 'ActivityStopEvent';
