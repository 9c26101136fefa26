/** The engagement service. */
export interface MoEngageSdk {
  /** Shows the in-app message that a running campaign has for this moment, if any. */
  showInApp: () => Promise<void>;
}
