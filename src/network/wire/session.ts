import type { RouteDescriptor } from '@/navigation/routeDescriptor';
import type { Routes } from '@/navigation/Routes';
import type { Action } from './action';

/**
 * The session of the user. Answers may contain all of it, only some fields, or even `{}`. A missing
 * flag means false, and a missing text is unknown.
 */
export interface Session {
  isLoggedIn?: boolean;
  isUPISessionActive?: boolean;
  /** If this is "IGNORE", the app doesn't change its session. */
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
  /** Attributes of the user for analytics. Those that are `null` aren't reported. */
  tracking?: Record<string, unknown>;
  twoFa?: boolean;
  ts?: number;
  orbanaFirstUser?: boolean;
}

/** How the app was opened, if not by its icon. */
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

/** The `RESPONSE` of the user-state call. */
export interface UserStateResponse {
  /** Says which page the app should open. */
  redirectAction?: Action;
  appEntryResponseContext?: { invokeBiometric?: boolean };
}

/** Where the app should open once it knows the state of the user. */
export interface LandingPageContext {
  /** The default is the home route. */
  route?: Routes;
  action?: Action;
  /** These replace parameters of the page that opens. */
  screenParams?: Record<string, unknown>;
  /** The user must unlock the app first. */
  invokeBiometric?: boolean;
  /**
   * The pages that were closed while the user unlocked the app. They open again, and not the page
   * of the action.
   */
  openPages?: RouteDescriptor[];
}
