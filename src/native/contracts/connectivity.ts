/** Observes the phone's network. Changes are reported by `CONNECTIVITY_EVENT`. */
export interface Connectivity {
  /** Returns the phone's address in its network, or `undefined` if the system doesn't tell it. */
  getIpAddress: () => Promise<string | undefined>;
}

export interface ConnectivityRecord {
  /** Null while this is unknown. */
  isConnected: boolean | null;
  /** The type of network, such as "wifi", or "cellular" for mobile data. */
  type: string;
  details: { cellularGeneration?: string | null } | null;
}

/**
 * Raised with a `ConnectivityRecord` at each change. A new listener first gets the current record.
 */
export const CONNECTIVITY_EVENT = 'connectivity';

export interface NetworkModule {
  /** iOS: whether the phone may use mobile data, even while it is on Wi-Fi. */
  isCellularDataConnected: () => Promise<boolean>;
}

export interface TraceRouteModule {
  /** Android: traces the route to the backend, for reports about the network. */
  performTraceroute: () => Promise<void>;
}
