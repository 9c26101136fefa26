import { createEntryFollower } from './createEntryFollower';
import { createUserStateCaller } from './createUserStateCaller';
import { isCheckDue, isHandOverDue, mayLand, nextBackContext } from './launchRules';
import { isUPIActive, readLaunchView, type LaunchView } from './LaunchView';
import { reactToSession } from './reactToSession';
import { handleResolveAppEntry } from '../entry/handleResolveAppEntry';
import { authenticateThunk } from '../gate/authenticateThunk';
import { handleLandingPageContext } from '../landing/handleLandingPageContext';
import { isNoInternetLanding } from '../landing/noInternetLanding';

import { rootBackContext, setRootBackContext } from '@/navigation/rootBackContext';
import { startService } from '@/platform/services/startService';
import { currentState, dispatch, whenStateChanges } from '@/platform/store/storeRef';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { deleteEntryMeta, deleteLPC, type AuthenticationState } from '@/session/AuthSlice';

import type { LandingPageContext } from '@/network/wire/LandingPageContext';

/** One concern of the launch: it looks at what has changed, and acts on it. */
type Step = (now: LaunchView, before?: LaunchView) => void;

/**
 * Leads the user from every entry into the app to the page that it asks for. Start it once the
 * navigator is ready. It acts in the very turn in which the state changes: a moment later a landing
 * page that may open could have been taken back.
 */
export function startRouteResolver(): () => void {
  const userState = createUserStateCaller();
  let landed: LandingPageContext | undefined;

  const steps: readonly Step[] = [
    (now, before) => {
      if (now.entry && isHandOverDue(now, before)) {
        handleResolveAppEntry(now.entry, isUPIActive(now));
      }
    },
    (now) => {
      if (isCheckDue(now)) {
        void dispatch(authenticateThunk());
      }
    },
    ({ isOnline }, before) => {
      if (isOnline && before?.isOnline === false) {
        userState.retryIfHeldByNetwork();
      }
    },
    ({ entry }, before) => {
      if (entry !== before?.entry) {
        setRootBackContext(nextBackContext(rootBackContext(), entry, before?.entry));
      }
    },
    createEntryFollower(userState.call),
    ({ session }, before) => reactToSession(session, before?.session, userState.call),
    (now) => {
      // One without an address stays in the state.
      if (now.landing && now.landing !== landed && mayLand(now)) {
        landed = now.landing;
        land(now.landing, now.authentication);
      }
    },
  ];
  return followLaunch(steps);
}

function land(landing: LandingPageContext, authentication?: AuthenticationState): void {
  const { action } = landing;
  if (action?.type === 'CLIENT_UPSWING_INVOKE_DEEPLINKS' && authentication === 'AUTHENTICATED') {
    startService('openPartnerCardLink', action);
  }
  handleLandingPageContext(landing, currentState()?.Auth.appLaunchState);
  if (action?.url) {
    dispatch(deleteLPC());
  }
  if (!isNoInternetLanding(landing)) {
    dispatch(deleteEntryMeta());
  }
  void SplashScreenManager.hideSplashScreen('landingPageContextReady');
}

/** Runs the steps now and after each change. What a step changes itself is looked at after the last. */
function followLaunch(steps: readonly Step[]): () => void {
  let before: LaunchView | undefined;
  let isRunning = false;
  function follow() {
    if (isRunning) {
      return;
    }
    isRunning = true;
    try {
      for (let now = readLaunchView(); !isSameView(now, before); now = readLaunchView()) {
        const last = before;
        before = now;
        steps.forEach((step) => step(now, last));
      }
    } finally {
      isRunning = false;
    }
  }
  follow();
  return whenStateChanges(follow);
}

function isSameView(one: LaunchView, other?: LaunchView): boolean {
  const names = Object.keys(one) as (keyof LaunchView)[];
  return other !== undefined && names.every((name) => one[name] === other[name]);
}
