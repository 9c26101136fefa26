/** Times in ms. */
export interface ContactSyncConfig {
  readonly syncEnabled: boolean;
  readonly pollingInterval: number;
  /**
   * With the defaults, 15,000 / 1,000 leaves room for about 15 intervals.
   */
  readonly maxPollingTimeout: number;
  /**
   * The default equals 24 hours.
   */
  readonly cacheTtl: number;
}

export const DEFAULT_CONTACT_SYNC_CONFIG: ContactSyncConfig = Object.freeze({
  syncEnabled: true,
  pollingInterval: 1000,
  maxPollingTimeout: 15_000,
  cacheTtl: 86_400_000,
});
