import type { ActionType } from '@/network/wire/actionTypes';
import { staticImage } from '@/platform/assets/staticImage';
import { deepFreeze } from './deepFreeze';

export interface NetworkTimeoutConfig {
  /** A call that fails on the network is repeated up to `retryCount` times. */
  readonly networkRetryValue: { readonly retryEnabled: boolean; readonly retryCount: number };
  readonly enableTimeouts: boolean;
  /** Time-outs in milliseconds, before any back-off. */
  readonly API_TIMEOUT_BASE_CONFIGS: {
    readonly PAGE_FETCH_TIMEOUT: number;
    readonly API_CALL_TIMEOUT: number;
    readonly USER_STATE_TIMEOUT: number;
  };
  /**
   * The highest back-off factor of a page. Its time-out doubles each time that the factor rises.
   */
  readonly EXPONENTIAL_BACKOFF_MAX_FACTOR: number;
  readonly EXCLUDE_TIMEOUT_PAGE_FETCH_URLS: readonly string[];
  readonly EXCLUDE_TIMEOUT_ACTIONS: readonly string[];
}

export const DefaultNetworkTimeoutConfig: NetworkTimeoutConfig = deepFreeze({
  networkRetryValue: { retryEnabled: true, retryCount: 5 },
  enableTimeouts: true,
  API_TIMEOUT_BASE_CONFIGS: {
    PAGE_FETCH_TIMEOUT: 15_000,
    API_CALL_TIMEOUT: 15_000,
    USER_STATE_TIMEOUT: 15_000,
  },
  EXPONENTIAL_BACKOFF_MAX_FACTOR: 1,
  EXCLUDE_TIMEOUT_PAGE_FETCH_URLS: [
    '/upi/onboard/sim_binding_verifying',
    '/txn/details_v2',
    '/txn/amt/v3',
    '/homepage',
  ],
  EXCLUDE_TIMEOUT_ACTIONS: [
    'KVUPI__SIM_BINDING',
    'KVLOGIN__LOGOUT',
    'KVUPI__DEREGISTER_UPI_ID',
    'KVLOGIN__LOGIN',
    'KVUPI__AUTO_FETCH_AND_AUTO_LINK',
    'KVUPI__SEND_MONEY',
    'KVUPI__SET_PRIMARY_VPA',
  ] satisfies ActionType[],
});

/** Settings of the network speed test. Times are in milliseconds. */
export interface ConnectionManagerConfig {
  /** After a test was requested, further requests are ignored for this long. */
  readonly slowNetworkCheckTTL: number;
  readonly checkDelay: number;
  /** The file that is downloaded. */
  readonly fetchUrl: string;
  /** The network counts as slow if the download takes longer than this. */
  readonly thresholdTime: number;
  /** The time between tests while the network is slow. */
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

/** Start options of the Vurorov analytics SDK. */
export const VurorovInitOptions: Readonly<Record<string, unknown>> = deepFreeze({
  autoCaptureUnhandledExceptions: true,
});

/** Whether an event is sent when the NPCI library reports the inputs of a credential. */
export const LogTxnDebugData = true;
