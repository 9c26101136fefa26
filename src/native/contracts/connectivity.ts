/** The platform's connectivity monitor; see `CONNECTIVITY_EVENT`. */
export interface Connectivity {
  /** The phone's address in its network; none where the system doesn't tell. */
  getIpAddress: () => Promise<string | undefined>;
}

export interface ConnectivityRecord {
  /** Null while the monitor cannot tell. */
  isConnected: boolean | null;
  /** The kind of network; "cellular" for mobile data. */
  type: string;
  details: { cellularGeneration?: string | null } | null;
}

/** A new listener hears the current `ConnectivityRecord` first, then each change. */
export const CONNECTIVITY_EVENT = 'connectivity';

/** iOS: whether the phone may use mobile data, also while it is on Wi-Fi. */
export interface NetworkModule {
  isCellularDataConnected: () => Promise<boolean>;
}

/** Android: traces the way to the backend, for the network's own reports. */
export interface TraceRouteModule {
  performTraceroute: () => Promise<void>;
}
