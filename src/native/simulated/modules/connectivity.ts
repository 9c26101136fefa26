import { CONNECTIVITY_EVENT, type ConnectivityRecord } from '@/native/contracts/connectivity';
import { defineModule } from '../defineModule';
import { isInPage } from '../phoneMemory';

type Network = 'wifi' | '5g' | '4g' | '3g' | '2g' | 'offline';

export interface Radio {
  network: Network;
  /** Whether requests take so long that the app calls the network slow. */
  isSlow: boolean;
  isAirplaneModeOn: boolean;
  /** Whether Wi-Fi stays on in airplane mode. */
  isWifiKept: boolean;
  /** Whether mobile data is turned on in the phone's settings. */
  hasMobileData: boolean;
}

const isBrowserOffline = () => isInPage && !navigator.onLine;

export const connectivity = defineModule('Connectivity', {
  kept: {
    network: 'wifi',
    isSlow: false,
    isAirplaneModeOn: false,
    isWifiKept: false,
    hasMobileData: true,
  } as Radio,
  run: { isBrowserOffline: isBrowserOffline() },
  calls: () => ({ getIpAddress: async () => '192.168.1.20' }),
  stateEvents: { [CONNECTIVITY_EVENT]: connectivityRecord },
});

if (isInPage) {
  const follow = () => connectivity.change({ isBrowserOffline: isBrowserOffline() });
  window.addEventListener('online', follow);
  window.addEventListener('offline', follow);
}

export function connectivityRecord(
  radio: Radio & { isBrowserOffline: boolean },
): ConnectivityRecord {
  const { network } = radio;
  if (radio.isBrowserOffline || !isInReach(radio)) {
    return { isConnected: false, type: 'none', details: null };
  }
  return network === 'wifi'
    ? { isConnected: true, type: 'wifi', details: {} }
    : { isConnected: true, type: 'cellular', details: { cellularGeneration: network } };
}

function isInReach({ network, isAirplaneModeOn, isWifiKept, hasMobileData }: Radio): boolean {
  return network === 'wifi'
    ? !isAirplaneModeOn || isWifiKept
    : network !== 'offline' && !isAirplaneModeOn && hasMobileData;
}

/** Milliseconds. This is longer than the time after which the app calls the network slow. */
const SLOW_ANSWER = 4000;

/** Matches the paths of the app's own files, both in a build and from the bundler. */
const INSTALLED = /^\/(app|assets)\/|\.bundle$/;

/**
 * Wraps `fetch` so that requests fail or take longer when the simulated network is off or slow. The
 * app's own files can always be loaded, because they are installed on a real phone.
 */
export function overRadio(send: typeof fetch): typeof fetch {
  return async (input, init) => {
    const request = new Request(input, init);
    if (isInstalled(request.url)) {
      return await send(request);
    }
    if (connectivityRecord(connectivity.state).isConnected === false) {
      throw networkFailure();
    }
    if (connectivity.state.isSlow && !request.signal.aborted) {
      await waitFor(SLOW_ANSWER, request.signal);
    }
    try {
      return await send(request);
    } catch (error) {
      throw request.signal.aborted ? error : networkFailure();
    }
  };
}

/** This is React Native's message on phones. Browsers have other ones. */
const networkFailure = () => new TypeError('Network request failed');

function isInstalled(address: string): boolean {
  const { protocol, origin, pathname } = new URL(address);
  const isOwn = origin === globalThis.location?.origin;
  return !protocol.startsWith('http') || (isOwn && INSTALLED.test(pathname));
}

function waitFor(milliseconds: number, signal: AbortSignal): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, milliseconds);
    signal.addEventListener('abort', () => {
      clearTimeout(timer);
      resolve();
    });
  });
}

export const networkModule = defineModule('NetworkModule', {
  calls: () => ({ isCellularDataConnected: async () => connectivity.state.hasMobileData }),
});

/** A browser can't trace routes. The log of calls shows that the app has requested it. */
export const traceRouteModule = defineModule('TraceRouteModule', {
  calls: () => ({ performTraceroute: async () => undefined }),
});
