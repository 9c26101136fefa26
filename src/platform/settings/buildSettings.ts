export { HYBRID_VECTOR } from './hybridVector';

/**
 * This file holds everything that differs between builds or deployments. The hosts and tokens are
 * placeholders, which a deployment replaces with its own.
 */

export type Environment = 'local' | 'production';

/**
 * A local build talks only to the development backend, whatever other origins are listed below. A
 * build is local only if the environment variable says so. This way no release becomes local by
 * mistake.
 */
export const ENVIRONMENT: Environment =
  process.env.EXPO_PUBLIC_ENVIRONMENT === 'local' ? 'local' : 'production';

const isLocal = ENVIRONMENT === 'local';

/**
 * If true, no events are reported, because those of a debug build must not reach the dashboards of
 * the real services. A local build only has simulated services, so it reports events like a
 * release.
 */
export const isDevMode: boolean = __DEV__ && !isLocal;

// API origins have to end with "/", because paths are appended to them without a separator.
export const LOCAL_API_ORIGIN = `${localBackendOrigin()}/`;
export const PRODUCTION_API_ORIGIN = 'https://api.kavora.example/';
export const EXPERIMENT_API_ORIGINS = [
  'https://api-one.kavora.example/',
  'https://api-two.kavora.example/',
] as const;

/**
 * The domain of the product's own website, and its origin without a closing "/". `app.json` names
 * the domain too, for the links that open the app. For local builds, the development backend serves
 * a simulated website on the port after its own.
 */
export const WEB_DOMAIN = isLocal ? `localhost:${localBackendPort() + 1}` : 'kavora.example';
export const WEB_ORIGIN = isLocal ? `http://${WEB_DOMAIN}` : `https://${WEB_DOMAIN}`;

/** Origins of the remote pictures that the app and the server refer to. */
export const STATIC_ASSET_ORIGIN = isLocal ? localBackendOrigin() : 'https://static.kavora.example';
export const CLOUD_STORAGE_ORIGIN = isLocal
  ? localBackendOrigin()
  : 'https://storage.cloud.example';

/** The video service whose player is embedded in pages of the app. */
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

/** A link that users can send to others to lead them to the app. */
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
 * The port of the development backend. If the backend uses another port than 3000, the web page
 * sets `globalThis.backendPort`. The page's own port can't be used, as any static server may serve
 * the app.
 */
function localBackendPort(): number {
  return Number((globalThis as { backendPort?: unknown }).backendPort ?? 3000);
}

/** The origin of the development backend, without a closing "/". */
export function localBackendOrigin(): string {
  return `http://localhost:${localBackendPort()}`;
}
