import type { ConnectivityRecord } from '@/native/contracts/connectivity';
import { now } from '@/platform/chance';
import { parseOr } from '@/platform/json';
import type { ConnectionManagerConfig } from '@/platform/remoteConfig/defaults/networkSettings';
import type { RemoteValues } from '@/platform/remoteConfig/RemoteConfigSlice';
import { ConnectivityManager } from './ConnectivityManager';

const DEFAULT_CHECK_DELAY = 2000;
const DEFAULT_POLL_TIME = 5000;

export interface NetworkQuality {
  /** Null while the connectivity monitor doesn't know it. */
  isConnected: boolean | null;
  isWeakConnection: boolean;
  /** The last record of the connectivity monitor. */
  networkState: ConnectivityRecord | null;
  /** The result of the last speed test. */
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
  /** If this is missing, no speed test runs. Each of its fields may be missing too. */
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
  /** Watches the network until the returned function is called. */
  start: (onChange: () => void) => () => void;
  applySettings: (settings: NetworkSettings) => void;
  /** Requests a speed test. It is ignored if another one was started recently. */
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
    const cancel = ConnectivityManager.startSlowTest(
      { fetchUrl, thresholdTime, waitTime },
      (isSlow) => {
        runningTests.delete(cancel);
        applyResult(isSlow, isRetest);
      },
    );
    runningTests.add(cancel);
  }

  /** Tests may overlap. The one that ends last counts. */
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
        runningTests.forEach((cancel) => cancel());
        runningTests.clear();
        onChange = undefined;
      };
    },

    applySettings(next) {
      const isTurnedOn = next.weakConnectionCheckEnabled && !settings?.weakConnectionCheckEnabled;
      settings = next;
      // At launch, the first connectivity record arrives before the settings, and is checked here.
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

/** While the check for weak connections is off, `isWeakConnection` keeps its last value. */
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

/** Whether a requested test may run. `lastAskedAt` is 0 before the first test. */
function isTestDue(config: Config, lastAskedAt: number, askedAt: number): boolean {
  const { slowNetworkCheckTTL } = config;
  return slowNetworkCheckTTL !== undefined && askedAt - lastAskedAt > slowNetworkCheckTTL;
}

export function checkDelay(config: Config): number {
  return config.checkDelay || DEFAULT_CHECK_DELAY;
}

/** Milliseconds until a slow network is tested again, or `undefined` if it won't be. */
function nextPollDelay(config: Config, pollCount: number): number | undefined {
  const isExhausted = config.maxRetryCount !== undefined && pollCount >= config.maxRetryCount;
  return isExhausted ? undefined : config.pollTime || DEFAULT_POLL_TIME;
}
