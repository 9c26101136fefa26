import {
  ENVIRONMENT,
  LOCAL_API_ORIGIN,
  PRODUCTION_API_ORIGIN,
} from '@/platform/settings/buildSettings';

let origin: string = PRODUCTION_API_ORIGIN;

/** The current API origin, with a "/" at its end. */
export function getAapiBaseUrl(): string {
  return origin;
}

/** Changes the API origin for calls that start later. */
export function setAapiBaseUrl(newOrigin: string): void {
  origin = newOrigin;
}

/**
 * Builds the address of a call. Local builds always use the backend on the computer. Some paths
 * come from the server: whatever they contain, the call must go to the API origin, because it
 * carries the user's tokens.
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
