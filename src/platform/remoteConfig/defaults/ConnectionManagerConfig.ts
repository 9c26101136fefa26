import { staticImage } from '@/platform/constants/staticImage';

/** Settings of the network-speed test; times in ms. */
export interface ConnectionManagerConfig {
  /** A test asked for within this time of the last one does not run. */
  readonly slowNetworkCheckTTL: number;
  readonly checkDelay: number;
  /** The file that is downloaded. */
  readonly fetchUrl: string;
  /** A download that takes longer marks the network slow. */
  readonly thresholdTime: number;
  /** Between re-tests while the network is slow. */
  readonly pollTime: number;
  readonly maxRetryCount: number;
}

export const DefaultConnectionManagerConfig: ConnectionManagerConfig = Object.freeze({
  slowNetworkCheckTTL: 600_000,
  checkDelay: 2000,
  fetchUrl: staticImage('upi_accounts/default_zeni_card.png'),
  thresholdTime: 3000,
  pollTime: 5000,
  maxRetryCount: 5,
});
