import type { Action } from './Action';

/** What the envelope of the user-state call's answer holds. */
export interface UserStateResponse {
  /** Where the app is to open. */
  redirectAction?: Action;
  appEntryResponseContext?: { invokeBiometric?: boolean };
}
