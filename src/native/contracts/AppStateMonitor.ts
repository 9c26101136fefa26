/** Whether the app is in front; it only raises `APP_STATE_EVENT`. */
export type AppStateMonitor = Record<never, never>;

export type AppStateName = 'active' | 'background' | 'inactive';

/** A new listener hears the current `AppStateName` at once, before the call returns; then changes. */
export const APP_STATE_EVENT = 'change';
