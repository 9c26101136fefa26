import type { PushData } from './push';

// Each call answers when the service has taken what it is told, not when that has been uploaded. Some
// come before `start` has answered, or in a process without a screen: keep them until they can be sent.

/** What outside services are told of an event or a user: values as JSON has them, also nested ones. */
export type Attributes = Record<string, unknown>;

/** Product analytics. */
export interface VurorovInsight {
  start: (token: string, options: Attributes) => Promise<void>;
  /** Added to each later event. */
  setGlobalProperty: (key: string, value: unknown) => Promise<void>;
  getGlobalProperties: () => Promise<Attributes>;
  setUserId: (id: string) => Promise<void>;
  setUserProperties: (properties: Attributes) => Promise<void>;
  capture: (name: string, attributes: Attributes) => Promise<void>;
  /** Forgets the global properties and, after a logout, the user. */
  clear: (isLogout: boolean) => Promise<void>;
  /** The user has pressed a pushed message, or got it while the app was in front. */
  recordPush: (message: unknown, appState: PushAppState) => Promise<void>;
  /** What became of a message to the user; the token is that of `start`, which may not have run. */
  recordCommunication: (token: string, message: unknown, state: string) => Promise<void>;
}

export type PushAppState = 'terminated' | 'background' | 'foreground';

/** Watches the app's health. It must not record the bodies of answers, which hold tokens. */
export interface NewRelicAgent {
  start: (token: string, settings: Attributes) => Promise<void>;
  setAppVersion: (version: string) => Promise<void>;
  /** Request headers whose values are recorded with each call. */
  trackHeaders: (names: string[]) => Promise<void>;
  /** Ends monitoring until the app is started again; later calls do nothing. */
  shutDown: () => Promise<void>;
  recordBreadcrumb: (name: string, attributes?: Attributes) => Promise<void>;
  setAttribute: (name: string, value: unknown) => Promise<void>;
  setUserId: (id: string) => Promise<void>;
  recordCustomEvent: (type: string, name: string, attributes: Attributes) => Promise<void>;
}

/** Which link the app was installed by. */
export interface BranchSdk {
  logEvent: (event: {
    name: string;
    contentItems: unknown[];
    alias: string;
    customData: Attributes;
  }) => Promise<void>;
  /**
   * What the service knows of the link that the app was installed by, by its own names, such as
   * `~referring_link`; null or empty for none. The app waits 30 seconds, and asks again at each start
   * until there is a link.
   */
  getFirstReferringParams: () => Promise<Attributes | null>;
}

/** Crash reports. An empty user id stands for nobody, here and in `FirebaseAnalytics`. */
export interface FirebaseCrashlytics {
  setUserId: (id: string) => Promise<void>;
  /** They stay for every later report. */
  setAttributes: (attributes: Record<string, string>) => Promise<void>;
  /** An error that the app has survived. */
  recordError: (error: { name: string; message: string; stack: string }) => Promise<void>;
}

export interface FirebaseAnalytics {
  setUserId: (id: string) => Promise<void>;
  setUserProperties: (properties: Attributes) => Promise<void>;
}

/** The engagement service, which runs campaigns. */
export interface MoEngageSdk {
  /** Also in a process without a screen; a second start is accepted. */
  start: (appId: string) => Promise<void>;
  /** iOS: has the system give this app a token for pushed messages. */
  registerForPush: () => Promise<void>;
  setUserId: (id: string) => Promise<void>;
  setUserAttribute: (name: string, value: unknown) => Promise<void>;
  /** Android: the user's answer to the request for notifications. */
  tellPushPermission: (isGranted: boolean) => Promise<void>;
  passPushToken: (token: string) => Promise<void>;
  /** Gets each pushed message, and shows it if it is one of the service's own. */
  passPush: (data: PushData) => Promise<void>;
  track: (name: string, attributes: Attributes) => Promise<void>;
  /** What comes after that belongs to nobody, until the next `setUserId`. */
  logOut: () => Promise<void>;
  /** Shows the in-app message that a running campaign has for this moment, if any. */
  showInApp: () => Promise<void>;
}

/** The user has opened one of the engagement service's notifications. The app itself opens nothing then. */
export const ENGAGEMENT_PUSH_EVENT = 'pushClicked';
export const ENGAGEMENT_TOKEN_EVENT = 'pushTokenGenerated';
