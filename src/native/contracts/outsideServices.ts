import type { PushData } from './push';

// Each call resolves when the service has accepted the data, not when it has been uploaded. Some
// calls come before `start` has resolved, or in a process without a screen. Their data has to be
// kept until it can be sent.

/** The properties of an event or a user, as JSON values, which may be nested. */
export type Attributes = Record<string, unknown>;

/** Product analytics. */
export interface VurorovInsight {
  start: (token: string, options: Attributes) => Promise<void>;
  /** Adds a property to all later events. */
  setGlobalProperty: (key: string, value: unknown) => Promise<void>;
  getGlobalProperties: () => Promise<Attributes>;
  setUserId: (id: string) => Promise<void>;
  setUserProperties: (properties: Attributes) => Promise<void>;
  capture: (name: string, attributes: Attributes) => Promise<void>;
  /** Deletes the global properties and, after a logout, the user. */
  clear: (isLogout: boolean) => Promise<void>;
  /** Records that the user has tapped a push message, or received it while the app was in front. */
  recordPush: (message: unknown, appState: PushAppState) => Promise<void>;
  /**
   * Records what happened to a message to the user. The token is the one for `start`, which may not
   * have been called yet.
   */
  recordCommunication: (token: string, message: unknown, state: string) => Promise<void>;
}

export type PushAppState = 'terminated' | 'background' | 'foreground';

/**
 * Monitors errors and performance. It must not record the bodies of responses, because they contain
 * tokens.
 */
export interface NewRelicAgent {
  start: (token: string, settings: Attributes) => Promise<void>;
  setAppVersion: (version: string) => Promise<void>;
  /** Sets the request headers whose values are recorded with each network call. */
  trackHeaders: (names: string[]) => Promise<void>;
  /** Stops monitoring until the app is started again. Later calls do nothing. */
  shutDown: () => Promise<void>;
  recordBreadcrumb: (name: string, attributes?: Attributes) => Promise<void>;
  setAttribute: (name: string, value: unknown) => Promise<void>;
  setUserId: (id: string) => Promise<void>;
  recordCustomEvent: (type: string, name: string, attributes: Attributes) => Promise<void>;
}

/** Tells by which link the app was installed. */
export interface BranchSdk {
  logEvent: (event: {
    name: string;
    contentItems: unknown[];
    alias: string;
    customData: Attributes;
  }) => Promise<void>;
  /**
   * Returns what the service knows about the link by which the app was installed. The service
   * defines the names of the fields, such as `~referring_link`. The result is null or empty if
   * there is no link. The app waits 30 seconds for it, and asks again at each start until there is
   * a link.
   */
  getFirstReferringParams: () => Promise<Attributes | null>;
}

/**
 * Crash reports. An empty user id means that nobody is signed in, here and in `FirebaseAnalytics`.
 */
export interface FirebaseCrashlytics {
  setUserId: (id: string) => Promise<void>;
  /** The attributes are added to every later report. */
  setAttributes: (attributes: Record<string, string>) => Promise<void>;
  /** Reports an error that didn't crash the app. */
  recordError: (error: { name: string; message: string; stack: string }) => Promise<void>;
}

export interface FirebaseAnalytics {
  setUserId: (id: string) => Promise<void>;
  setUserProperties: (properties: Attributes) => Promise<void>;
}

/** The engagement service, which runs campaigns for users. */
export interface MoEngageSdk {
  /** May also be called in a process without a screen, and more than once. */
  start: (appId: string) => Promise<void>;
  /** iOS: requests a token for push messages from the system. */
  registerForPush: () => Promise<void>;
  setUserId: (id: string) => Promise<void>;
  setUserAttribute: (name: string, value: unknown) => Promise<void>;
  /** Android: reports whether the user has allowed notifications. */
  tellPushPermission: (isGranted: boolean) => Promise<void>;
  passPushToken: (token: string) => Promise<void>;
  /** Passes a push message to the service. The service shows it if it's one of its own. */
  passPush: (data: PushData) => Promise<void>;
  track: (name: string, attributes: Attributes) => Promise<void>;
  /** Later events belong to no user until the next `setUserId`. */
  logOut: () => Promise<void>;
  /** Shows an in-app message if a campaign has one for this moment. */
  showInApp: () => Promise<void>;
}

/**
 * Raised when the user has opened a notification of the engagement service. The app itself opens
 * nothing then.
 */
export const ENGAGEMENT_PUSH_EVENT = 'pushClicked';
export const ENGAGEMENT_TOKEN_EVENT = 'pushTokenGenerated';
