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

/** Where the next call goes: a local build has its own backend, whatever origin is in force. */
export function callOrigin(): string {
  return ENVIRONMENT === 'local' ? LOCAL_API_ORIGIN : origin;
}
