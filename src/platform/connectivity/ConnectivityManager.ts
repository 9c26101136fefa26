import { CONNECTIVITY_EVENT, type ConnectivityRecord } from '@/native/contracts/connectivity';
import { onNativeEvent } from '@/native/nativeModule';
import { now } from '@/platform/chance';

interface SlowTest {
  fetchUrl: string;
  /** Milliseconds to wait before the test. */
  waitTime?: number;
  /**
   * Milliseconds. The network counts as slow if the download is still running after this time. If
   * this is missing, every network counts as slow.
   */
  thresholdTime?: number;
}

/** The platform's connectivity monitor and the speed test. */
export const ConnectivityManager = {
  /** The last measured speed in kilobytes per second. It is only used in events. */
  currentNetworkSpeed: 0,

  /**
   * Calls the listener with the current record and then with each new one, until the returned
   * function is called.
   */
  monitorNetwork(listener: (record: ConnectivityRecord) => void): () => void {
    return onNativeEvent('Connectivity', CONNECTIVITY_EVENT, listener);
  },

  /** Measures the speed in kilobytes per second. Returns 0 if the download doesn't tell it. */
  async testNetworkSpeed(url: string): Promise<number> {
    try {
      const startedAt = now();
      const response = await fetch(url, { headers: { 'Cache-Control': 'no-cache' } });
      // `fetch` only waits for the headers, so the body has to be read too. A phone would copy a
      // blob once more than an array buffer.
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
   * Tests whether the network is slow and calls `onResult`, unless the returned function is called
   * first. The network counts as slow only if the download takes too long. A download that fails
   * quickly says nothing about the speed.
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

  /** Whether the kind of network alone is enough to make payments fail. */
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
