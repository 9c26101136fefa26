/*
 * Gathers the parts of the store that decide a launch into one plain object, so that rules can
 * work on a view, or compare two, without reading the store themselves.
 */
import type { LandingPageContext } from '@/network/wire/LandingPageContext';
import type { Session } from '@/network/wire/Session';
import { currentState } from '@/platform/store/storeRef';
import type { AppEntryMeta, AuthenticationState } from '@/session/AuthSlice';

/** What the launch, and each later entry, goes by. */
export interface LaunchView {
  session?: Session;
  entry?: AppEntryMeta;
  landing?: LandingPageContext;
  authentication?: AuthenticationState;
  /**
   * Counts as true while the store holds no answer, so an unknown connection isn't taken for being
   * offline.
   */
  isOnline: boolean;
}

export function readLaunchView(): LaunchView {
  const { Auth, Device } = currentState() ?? {};
  return {
    session: Auth?.SESSION,
    entry: Auth?.appEntryMeta,
    landing: Auth?.landingPageAction,
    authentication: Auth?.authenticationState,
    isOnline: Device?.activeInternetConnection ?? true,
  };
}

export const isUPIActive = ({ session }: LaunchView): boolean =>
  session?.isLoggedIn === true && session.isUPISessionActive === true;
