/** The hardware key that leads back, which only Android phones have. It has no calls. */
export type BackKey = object;

/** Raised at each press, in place of what the system would do by itself; no payload. */
export const BACK_KEY_PRESS = 'backKeyPress';
