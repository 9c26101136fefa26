import {
  ENVIRONMENT,
  LOCAL_API_ORIGIN,
  PRODUCTION_API_ORIGIN,
} from '@/platform/settings/buildSettings';

let origin: string = PRODUCTION_API_ORIGIN;

/** The API origin in force, with its closing "/". */
export function getAapiBaseUrl(): string {
  return origin;
}

/** Holds for the calls that start from now on. */
export function setAapiBaseUrl(newOrigin: string): void {
  origin = newOrigin;
}

/**
 * The address of a path for the next call. A local build has its own backend, whatever origin is in
 * force. The server names some of the paths: whatever it says, the call stays with the origin, as
 * the user's tokens travel with it.
 */
export function callUrl(path: string, params: Record<string, unknown> = {}): string {
  const base = ENVIRONMENT === 'local' ? LOCAL_API_ORIGIN : origin;
  const url = `${base.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`;
  const query = new URLSearchParams(
    Object.entries(params)
      .filter(([, value]) => value !== undefined)
      .map(([name, value]) => [name, String(value)]),
  ).toString();
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url;
}
