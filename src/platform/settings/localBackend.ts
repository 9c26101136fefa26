/**
 * Port of the development backend. A page that belongs to a backend on another port says so in
 * `globalThis.backendPort`; its own port tells nothing, as any static server may serve the app.
 */
export function localBackendPort(): number {
  return Number((globalThis as { backendPort?: unknown }).backendPort ?? 3000);
}

/** Where a local build finds the development backend, without a closing "/". */
export function localBackendOrigin(): string {
  return `http://localhost:${localBackendPort()}`;
}
