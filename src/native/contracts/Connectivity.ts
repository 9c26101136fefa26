/** The platform's connectivity monitor; it only raises `CONNECTIVITY_EVENT`. */
export type Connectivity = Record<never, never>;

export interface ConnectivityRecord {
  /** Null while the monitor cannot tell. */
  isConnected: boolean | null;
  /** The kind of network; "cellular" for mobile data. */
  type: string;
  details: { cellularGeneration?: string | null } | null;
}

/** A new listener hears the current `ConnectivityRecord` first, then each change. */
export const CONNECTIVITY_EVENT = 'connectivity';
