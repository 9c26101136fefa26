import type { RouteDescriptor } from '@/navigation/routeDescriptor';
import type { Routes } from '@/navigation/Routes';
import type { Action } from './action';

/**
 * The signed-in user's session. Answers carry it whole or in part, and even as `{}`: a missing flag
 * counts as false, a missing text as unknown.
 */
export interface Session {
  isLoggedIn?: boolean;
  isUPISessionActive?: boolean;
  /** "IGNORE": the app keeps the session that it holds. */
  upiSessionPolicy?: string;
  accountId?: string;
  /** Access token, sent back as the header "at". */
  at?: string;
  /** Refresh token, sent only when the server asks for it. */
  rt?: string;
  mobileNumber?: string;
  firstName?: string;
  lastName?: string;
  email?: string;
  /** Attributes of the user for analytics; null ones are not reported. */
  tracking?: Record<string, unknown>;
  twoFa?: boolean;
  ts?: number;
  orbanaFirstUser?: boolean;
}

/** How the app was entered, when something other than its own icon started it. */
export interface AppEntryRequestContext {
  appEntryRequestType: 'INTENT_PAY' | 'DEEPLINK' | 'BRANCH_DEEPLINK_NO_LPA';
  entryRequestURL?: string;
}

/** The body of the user-state call. */
export interface UserStateRequest {
  deviceMetadata?: {
    /** Advertising id. */
    daId?: string;
  };
  appEntryRequestContext?: AppEntryRequestContext;
}

/** What the envelope of the user-state call's answer holds. */
export interface UserStateResponse {
  /** Where the app is to open. */
  redirectAction?: Action;
  appEntryResponseContext?: { invokeBiometric?: boolean };
}

/** Where the app goes once the state of its user is known. */
export interface LandingPageContext {
  /** The home route when absent. */
  route?: Routes;
  action?: Action;
  /** Written over the parameters of the page that opens. */
  screenParams?: Record<string, unknown>;
  /** The user must have unlocked the app first. */
  invokeBiometric?: boolean;
  /** Pages that have made room for the unlocking, and open again in place of the action's page. */
  openPages?: RouteDescriptor[];
}
