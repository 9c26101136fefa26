import { now } from '@/platform/chance/chance';
import { ConnectivityManager } from './ConnectivityManager';
import {
  checkDelay,
  isConnectionLost,
  isTestDue,
  nextPollDelay,
  unknownQuality,
  withRecord,
  type NetworkQuality,
} from './networkQualityRules';
import type { NetworkSettings } from './NetworkSettings';

export interface NetworkQualityMonitor {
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
