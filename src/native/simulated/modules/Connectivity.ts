/*
 * Derives a connection record from the settings of the simulated radio and from the browser's own
 * online state, which the page's online and offline events keep current.
 */
import { CONNECTIVITY_EVENT, type ConnectivityRecord } from '../../contracts/Connectivity';
import { defineModule } from '../defineModule';
import { isInPage } from '../phoneMemory';

export type Network = 'wifi' | '5g' | '4g' | '3g' | '2g' | 'offline';

interface Radio {
  network: Network;
  /** Requests take longer than the app's patience with a network. */
  isSlow: boolean;
  isAirplaneModeOn: boolean;
}

/**
 * Outside a page this is false, and navigator isn't read.
 */
const isBrowserOffline = () => isInPage && !navigator.onLine;

export const connectivity = defineModule('Connectivity', {
  kept: { network: 'wifi', isSlow: false, isAirplaneModeOn: false } as Radio,
  run: { isBrowserOffline: isBrowserOffline() },
  calls: () => ({ getIpAddress: async () => '192.168.1.20' }),
  standing: { [CONNECTIVITY_EVENT]: connectivityRecord },
});

if (isInPage) {
  const follow = () => connectivity.change({ isBrowserOffline: isBrowserOffline() });
  window.addEventListener('online', follow);
  window.addEventListener('offline', follow);
}

/**
 * This has to stay a function declaration: the module definition above uses it before this line is
 * reached.
 */
export function connectivityRecord(
  radio: Radio & { isBrowserOffline: boolean },
): ConnectivityRecord {
  // One of the three is enough, so airplane mode wins over network 'wifi'.
  if (radio.network === 'offline' || radio.isAirplaneModeOn || radio.isBrowserOffline) {
    return { isConnected: false, type: 'none', details: null };
  }
  // What is left is wifi or a cellular generation: '4g' gives type 'cellular' with
  // cellularGeneration '4g'.
  return radio.network === 'wifi'
    ? { isConnected: true, type: 'wifi', details: {} }
    : { isConnected: true, type: 'cellular', details: { cellularGeneration: radio.network } };
}
