export { HYBRID_VECTOR } from './hybridVector';

/**
 * Everything that differs from one build or deployment to the next. Hosts and tokens are
 * placeholders until a deployment puts its own here.
 */

export type Environment = 'local' | 'production';

/**
 * A local build talks to the development backend alone, whatever origins are named below. It has to
 * be asked for, so that no release becomes one by oversight.
 */
export const ENVIRONMENT: Environment =
  process.env.EXPO_PUBLIC_ENVIRONMENT === 'local' ? 'local' : 'production';

const isLocal = ENVIRONMENT === 'local';

/**
 * While true, no event is reported: a debug build must not reach the dashboards of the real
 * services. A local build only meets stand-ins, so it reports like a release.
 */
export const isDevMode: boolean = __DEV__ && !isLocal;

// API origins end with "/": paths are appended to them as they are.
export const LOCAL_API_ORIGIN = `${localBackendOrigin()}/`;
export const PRODUCTION_API_ORIGIN = 'https://api.kavora.example/';
export const EXPERIMENT_API_ORIGINS = [
  'https://api-one.kavora.example/',
  'https://api-two.kavora.example/',
] as const;

/**
 * The product's own website: bare domain, and origin without a closing "/". `app.json` names the
 * domain too, for the links that open the app. Its local stand-in answers on the port after the
 * backend's.
 */
export const WEB_DOMAIN = isLocal ? `localhost:${localBackendPort() + 1}` : 'kavora.example';
export const WEB_ORIGIN = isLocal ? `http://${WEB_DOMAIN}` : `https://${WEB_DOMAIN}`;

/** Origins of the pictures that the app and its server name by address. */
export const STATIC_ASSET_ORIGIN = isLocal ? localBackendOrigin() : 'https://static.kavora.example';
export const CLOUD_STORAGE_ORIGIN = isLocal
  ? localBackendOrigin()
  : 'https://storage.cloud.example';

/** The film service, whose players stand in pages of the app. */
export const FILM_SERVICE_ORIGIN = isLocal
  ? `http://localhost:${localBackendPort() + 2}`
  : 'https://www.youtube.com';

/** Hosts of the referral links that open the app. */
export const REFERRAL_LINK_HOSTS = {
  primary: 'kavora.links.example',
  alternate: 'kavora-alternate.links.example',
  short: 'go.kavora.example',
  primaryTest: 'kavora.test-links.example',
  alternateTest: 'kavora-alternate.test-links.example',
} as const;

/** Leads whoever gets it to the app. */
export const SHORT_LINK = `https://${REFERRAL_LINK_HOSTS.short}/app`;

/** The app's page in the store of each system. */
export const APP_STORE_LINK = 'https://appstore.example/app/kavora';
export const ANDROID_STORE_LINK = 'market://details?id=app.kavora.payments';

export const NEW_RELIC_TOKENS = {
  android: 'new-relic-android-token',
  ios: 'new-relic-ios-token',
} as const;
export const VUROROV_TOKEN = 'vurorov-project-token';
/** The app's workspace at the engagement service: 24 capital letters and digits. */
export const MOENGAGE_APP_ID = 'MOENGAGEWORKSPACEAPPID00';

/** The app's id in the analytics records, sent as `apid`. */
export const ANALYTICS_APP_ID = 'kavora-payments';

/**
 * Port of the development backend. A page that belongs to a backend on another port says so in
 * `globalThis.backendPort`; its own port tells nothing, as any static server may serve the app.
 */
function localBackendPort(): number {
  return Number((globalThis as { backendPort?: unknown }).backendPort ?? 3000);
}

/** Where a local build finds the development backend, without a closing "/". */
export function localBackendOrigin(): string {
  return `http://localhost:${localBackendPort()}`;
}
