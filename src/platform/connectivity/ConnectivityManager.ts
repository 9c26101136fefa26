import { CONNECTIVITY_EVENT, type ConnectivityRecord } from '@/native/contracts/connectivity';
import { onNativeEvent } from '@/native/nativeModule';
import { now } from '@/platform/chance';

interface SlowTest {
  fetchUrl: string;
  /** Wait before the test, in ms. */
  waitTime?: number;
  /** A download still running after this many ms marks the network slow; without it, any does. */
  thresholdTime?: number;
}

/** The platform's connectivity monitor and the speed test. */
export const ConnectivityManager = {
  /** Kilobytes per second of the last successful speed probe; reported, never decided by. */
  currentNetworkSpeed: 0,

  /** The listener hears the current record first, then each change, until the returned call. */
  monitorNetwork(listener: (record: ConnectivityRecord) => void): () => void {
    return onNativeEvent('Connectivity', CONNECTIVITY_EVENT, listener);
  },

  /** Kilobytes per second, or 0 where the download told none. */
  async testNetworkSpeed(url: string): Promise<number> {
    try {
      const startedAt = now();
      const response = await fetch(url, { headers: { 'Cache-Control': 'no-cache' } });
      // The answer is there as soon as its headers are. A phone would copy a blob once more.
      await response.arrayBuffer();
      const seconds = Math.max(now() - startedAt, 1) / 1000;
      const bytes = Number(response.headers.get('content-length'));
      if (!response.ok || !bytes) {
        return 0;
      }
      ConnectivityManager.currentNetworkSpeed = bytes / seconds / 1024;
      return ConnectivityManager.currentNetworkSpeed;
    } catch (error) {
      console.warn('Error measuring network speed:', error);
      return 0;
    }
  },

  isNetworkSlow(test: SlowTest): Promise<boolean> {
    return new Promise((resolve) => {
      ConnectivityManager.startSlowTest(test, resolve);
    });
  },

  /**
   * Tells `onResult` whether the network is slow, unless the returned function is called before.
   * Only a download that is still running decides "slow": one that fails soon says nothing about
   * the speed.
   */
  startSlowTest(test: SlowTest, onResult: (isSlow: boolean) => void): () => void {
    let timer: ReturnType<typeof setTimeout>;
    let isOver = false;
    const end = () => {
      isOver = true;
      clearTimeout(timer);
    };
    const settle = (isSlow: boolean) => {
      if (!isOver) {
        end();
        onResult(isSlow);
      }
    };
    const probe = () => {
      timer = setTimeout(() => {
        console.warn('Error during network speed check:', new Error('Network speed test timeout'));
        settle(true);
      }, test.thresholdTime);
      void ConnectivityManager.testNetworkSpeed(test.fetchUrl).then(() => settle(false));
    };

    if (test.waitTime) {
      timer = setTimeout(probe, test.waitTime);
    } else {
      probe();
    }
    return end;
  },

  /** Whether payments may fail for the kind of network alone. */
  isWeakConnection({ type, details }: ConnectivityRecord): boolean {
    return (
      type === 'cellular' &&
      ConnectivityManager.isWeakCellularConnection(details?.cellularGeneration)
    );
  },

  isWeakCellularConnection(generation: string | null | undefined): boolean {
    return generation === '2g';
  },
};
