import type { ConnectivityRecord } from '@/native/contracts/connectivity';
import { now } from '@/platform/chance';
import { parseOr } from '@/platform/json';
import type { ConnectionManagerConfig } from '@/platform/remoteConfig/defaults/networkSettings';
import type { RemoteValues } from '@/platform/remoteConfig/RemoteConfigSlice';
import { ConnectivityManager } from './ConnectivityManager';

const DEFAULT_CHECK_DELAY = 2000;
const DEFAULT_POLL_TIME = 5000;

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

type Config = Partial<ConnectionManagerConfig>;

interface NetworkSettings {
  weakConnectionCheckEnabled: boolean;
  isNetworkSlowCheckEnabled: boolean;
  /** Without it no speed test runs. Any of its fields may be missing. */
  connectionManagerConfig: Config | undefined;
}

export function readNetworkSettings(remote: RemoteValues | null): NetworkSettings {
  return {
    weakConnectionCheckEnabled: remote?.weakConnectionCheckEnabled?.asBoolean() ?? false,
    isNetworkSlowCheckEnabled: remote?.isNetworkSlowCheckEnabled?.asBoolean() ?? false,
    connectionManagerConfig: parseOr(remote?.connectionManagerConfig?.asString(), undefined),
  };
}

interface NetworkQualityMonitor {
  current: () => NetworkQuality;
  /** Judges the network until the returned function is called. */
  start: (onChange: () => void) => () => void;
  applySettings: (settings: NetworkSettings) => void;
  /** Asks for a speed test; it runs only where the last one is long past. */
  checkIsNetworkSlow: () => void;
}

export function createNetworkQualityMonitor(): NetworkQualityMonitor {
  let quality = unknownQuality;
  let settings: NetworkSettings | undefined;
  let onChange: (() => void) | undefined;
  let lastAskedAt = 0;
  let pollCount = 0;
  let pollTimer: ReturnType<typeof setTimeout> | undefined;
  const runningTests = new Set<() => void>();

  function update(next: NetworkQuality): void {
    quality = next;
    onChange?.();
  }

  function runTest({ waitTime = 0, isRetest = false }): void {
    const config = settings?.connectionManagerConfig;
    if (!config) {
      return;
    }
    const { fetchUrl = '', thresholdTime } = config;
    const drop = ConnectivityManager.startSlowTest(
      { fetchUrl, thresholdTime, waitTime },
      (isSlow) => {
        runningTests.delete(drop);
        applyResult(isSlow, isRetest);
      },
    );
    runningTests.add(drop);
  }

  /** Tests may overlap: the last one to end is believed. */
  function applyResult(isNetworkSlow: boolean, isRetest: boolean): void {
    const wasSlow = quality.isNetworkSlow;
    update({ ...quality, isNetworkSlow });
    if (!isNetworkSlow) {
      clearTimeout(pollTimer);
    } else if (isRetest || !wasSlow) {
      poll();
    }
  }

  function poll(): void {
    clearTimeout(pollTimer);
    const config = settings?.connectionManagerConfig;
    const delay = config && nextPollDelay(config, pollCount);
    if (delay === undefined) {
      pollCount = 0;
      return;
    }
    pollTimer = setTimeout(() => {
      pollCount += 1;
      runTest({ isRetest: true });
    }, delay);
  }

  return {
    current: () => quality,

    start(listener) {
      onChange = listener;
      const stop = ConnectivityManager.monitorNetwork((record) => {
        const before = quality;
        update(withRecord(before, record, settings?.weakConnectionCheckEnabled ?? false));
        if (isConnectionLost(before, quality)) {
          runTest({});
        }
      });
      return () => {
        stop();
        clearTimeout(pollTimer);
        runningTests.forEach((drop) => drop());
        runningTests.clear();
        onChange = undefined;
      };
    },

    applySettings(next) {
      const isTurnedOn = next.weakConnectionCheckEnabled && !settings?.weakConnectionCheckEnabled;
      settings = next;
      // At launch the first record is here before the settings are.
      if (isTurnedOn && quality.networkState) {
        update(withRecord(quality, quality.networkState, true));
      }
    },

    checkIsNetworkSlow() {
      const config = settings?.isNetworkSlowCheckEnabled && settings.connectionManagerConfig;
      const askedAt = now();
      if (config && isTestDue(config, lastAskedAt, askedAt)) {
        lastAskedAt = askedAt;
        runTest({ waitTime: checkDelay(config) });
      }
    },
  };
}

/** With the weak test off, the last judgement stays. */
function withRecord(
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

function isConnectionLost(before: NetworkQuality, after: NetworkQuality): boolean {
  return before.isConnected === true && after.isConnected !== true;
}

/** Whether a test asked for now may run; `lastAskedAt` is 0 until one has. */
function isTestDue(config: Config, lastAskedAt: number, askedAt: number): boolean {
  const { slowNetworkCheckTTL } = config;
  return slowNetworkCheckTTL !== undefined && askedAt - lastAskedAt > slowNetworkCheckTTL;
}

export function checkDelay(config: Config): number {
  return config.checkDelay || DEFAULT_CHECK_DELAY;
}

/** How long to wait for the next re-test of a slow network; undefined once there were enough. */
function nextPollDelay(config: Config, pollCount: number): number | undefined {
  const isExhausted = config.maxRetryCount !== undefined && pollCount >= config.maxRetryCount;
  return isExhausted ? undefined : config.pollTime || DEFAULT_POLL_TIME;
}
