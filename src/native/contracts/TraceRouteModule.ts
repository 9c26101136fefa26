/** Android: traces the way to the backend, for the network's own reports. */
export interface TraceRouteModule {
  performTraceroute: () => Promise<void>;
}
