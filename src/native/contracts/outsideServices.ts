import type { PushData } from './push';

/** What outside services are told of an event or a user. */
export type Attributes = Record<string, unknown>;

export interface VurorovInsight {
  start: (token: string, options: Attributes) => Promise<void>;
  setGlobalProperty: (key: string, value: unknown) => Promise<void>;
  getGlobalProperties: () => Promise<Attributes>;
  setUserId: (id: string) => Promise<void>;
  setUserProperties: (properties: Attributes) => Promise<void>;
  capture: (name: string, attributes: Attributes) => Promise<void>;
  clear: (isLogout?: boolean) => Promise<void>;
  recordPush: (message: unknown, appState: PushAppState) => Promise<void>;
  /** What became of a message to the user. */
  recordCommunication: (token: string, message: unknown, state: string) => Promise<void>;
}

export type PushAppState = 'terminated' | 'background' | 'foreground';

export interface NewRelicAgent {
  start: (token: string, settings: Attributes) => Promise<void>;
  setAppVersion: (version: string) => Promise<void>;
  trackHeaders: (names: string[]) => Promise<void>;
  shutDown: () => Promise<void>;
  recordBreadcrumb: (name: string, attributes?: Attributes) => Promise<void>;
  setAttribute: (name: string, value: unknown) => Promise<void>;
  setUserId: (id: string) => Promise<void>;
  recordCustomEvent: (type: string, name: string, attributes: Attributes) => Promise<void>;
}

export interface BranchSdk {
  logEvent: (event: {
    name: string;
    contentItems: unknown[];
    alias: string;
    customData: Attributes;
  }) => Promise<void>;
  /** What the service knows of the link that the app was installed by; null or empty for none. */
  getFirstReferringParams: () => Promise<Attributes | null>;
}

export interface FirebaseCrashlytics {
  setUserId: (id: string) => Promise<void>;
  setAttributes: (attributes: Record<string, string>) => Promise<void>;
  recordError: (error: { name: string; message: string; stack: string }) => Promise<void>;
}

export interface FirebaseAnalytics {
  setUserId: (id: string) => Promise<void>;
  setUserProperties: (properties: Attributes) => Promise<void>;
}

/** The engagement service. */
export interface MoEngageSdk {
  start: (appId: string) => Promise<void>;
  /** iOS */
  registerForPush: () => Promise<void>;
  setUserId: (id: string) => Promise<void>;
  setUserAttribute: (name: string, value: unknown) => Promise<void>;
  /** Android: the user's answer to the request for notifications. */
  tellPushPermission: (isGranted: boolean) => Promise<void>;
  passPushToken: (token: string) => Promise<void>;
  /** Shows the message if it is one of the service's own. */
  passPush: (data: PushData) => Promise<void>;
  track: (name: string, attributes: Attributes) => Promise<void>;
  logOut: () => Promise<void>;
  /** Shows the in-app message that a running campaign has for this moment, if any. */
  showInApp: () => Promise<void>;
}

/** The user has opened one of the engagement service's notifications. */
export const ENGAGEMENT_PUSH_EVENT = 'pushClicked';
export const ENGAGEMENT_TOKEN_EVENT = 'pushTokenGenerated';
