import type { ConnectivityRecord } from '@/native/contracts/Connectivity';
import type { ConnectionManagerConfig } from '@/platform/remoteConfig/defaults/ConnectionManagerConfig';
import { ConnectivityManager } from './ConnectivityManager';

const DEFAULT_CHECK_DELAY = 2000;
const DEFAULT_POLL_TIME = 5000;

type Config = Partial<ConnectionManagerConfig>;

export interface NetworkQuality {
  /** Null until the monitor can tell. */
  isConnected: boolean | null;
  isWeakConnection: boolean;
  /** The last record of the connectivity monitor. */
  networkState: ConnectivityRecord | null;
  /** What the last speed test found. */
  isNetworkSlow: boolean;
}

export const unknownQuality: NetworkQuality = {
  isConnected: null,
  isWeakConnection: false,
  networkState: null,
  isNetworkSlow: false,
};

/** With the weak test off, the last judgement stays. */
export function withRecord(
  quality: NetworkQuality,
  record: ConnectivityRecord,
  isWeakTestOn: boolean,
): NetworkQuality {
  return {
    ...quality,
    isConnected: record.isConnected,
    networkState: record,
    isWeakConnection: isWeakTestOn
      ? ConnectivityManager.isWeakConnection(record)
      : quality.isWeakConnection,
  };
}

export function isConnectionLost(before: NetworkQuality, after: NetworkQuality): boolean {
  return before.isConnected === true && after.isConnected !== true;
}

/** Whether a test asked for now may run; `lastAskedAt` is 0 until one has. */
export function isTestDue(config: Config, lastAskedAt: number, askedAt: number): boolean {
  const { slowNetworkCheckTTL } = config;
  return slowNetworkCheckTTL !== undefined && askedAt - lastAskedAt > slowNetworkCheckTTL;
}

export function checkDelay(config: Config): number {
  return config.checkDelay || DEFAULT_CHECK_DELAY;
}

/** How long to wait for the next re-test of a slow network; undefined once there were enough. */
export function nextPollDelay(config: Config, pollCount: number): number | undefined {
  const isExhausted = config.maxRetryCount !== undefined && pollCount >= config.maxRetryCount;
  return isExhausted ? undefined : config.pollTime || DEFAULT_POLL_TIME;
}
