import { useEffect, useRef } from 'react';
import { askForUserState } from '@/actions/askForUserState';
import { rootBackContext, setRootBackContext } from '@/navigation/backKey';
import { currentRouteName, goBack, isRouteOpen, push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { NO_INTERNET } from '@/network/client/fetchFn';
import type { LandingPageContext } from '@/network/wire/session';
import { updateAppOpenedFlag } from '@/platform/device/DeviceInfoSlice';
import { startService } from '@/platform/services/callService';
import { currentState, dispatch, whenStateChanges } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import {
  type AppEntryMeta,
  type AuthenticationState,
  deleteEntryMeta,
  deleteLPC,
  resetAuthenticationState,
  updateLandingPageContext,
} from '@/session/AuthSlice';
import { isPaymentIntent } from './entry';
import { authenticateThunk, isAppLocked } from './gate';
import { endEntryLoader, handleResolveAppEntry } from './handleResolveAppEntry';
import { handleLandingPageContext, isNoInternetLanding, noInternetLanding } from './landing';
import {
  isCheckDue,
  isHandOverDue,
  isUPIActive,
  type LaunchView,
  mayLand,
  nextBackContext,
  nextStepOf,
  readLaunchView,
} from './launchRules';
import { isOtherUser, reactToSession } from './reactToSession';

/** Gives the call with which the navigator says that it is ready; the user is led from then on. */
export function useRouteResolver(): () => void {
  const stop = useRef<() => void>(undefined);
  useEffect(() => () => stop.current?.(), []);
  return () => {
    stop.current ??= startRouteResolver();
  };
}

/** One concern of the launch: it looks at what has changed, and acts on it. */
type Step = (now: LaunchView, before?: LaunchView) => void;

/**
 * Leads the user from every entry into the app to the page that it asks for. Start it once the
 * navigator is ready. It acts in the very turn in which the state changes: a moment later a landing
 * page that may open could have been taken back.
 */
function startRouteResolver(): () => void {
  const userState = createUserStateCaller();

  const steps: readonly Step[] = [
    createHandOver(),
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
    createLander(),
  ];
  return followLaunch(steps);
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

/**
 * Begins what an entry asks for. A payment would close the page that asks for the app PIN: it waits
 * until the user has unlocked the app, unless something newer is asked for meanwhile.
 */
function createHandOver() {
  let waiting: AppEntryMeta | undefined;

  return (now: LaunchView, before?: LaunchView): void => {
    if (isOtherUser(now.session, before?.session)) {
      waiting = undefined;
    }
    if (isHandOverDue(now, before)) {
      waiting = now.entry;
    }
    const isPayment = isUPIActive(now) && isPaymentIntent(waiting?.requestContext);
    if (waiting && !(isPayment && isAppLocked())) {
      const entry = waiting;
      waiting = undefined;
      handleResolveAppEntry(entry, isUPIActive(now));
    }
  };
}

/** Finds out where each entry leads, or tells the user what stands in the way. */
function createEntryFollower(askServer: () => void) {
  let isHeld = false;

  const steps: Record<ReturnType<typeof nextStepOf>, () => void> = {
    ASK_SERVER: askServer,
    TELL_OFFLINE: () => void dispatch(updateLandingPageContext(noInternetLanding())),
    ASK_FOR_PERMISSIONS: () =>
      push(Routes.ErrorScreen, {
        url: 'error/permissionMissing',
        errorScreenType: 'PERMISSIONS_MISSING',
      }),
    GO_ON_PAYING: () => {
      if (currentRouteName() === Routes.ErrorScreen) {
        goBack();
      }
    },
    NOTHING: () => undefined,
  };

  return (now: LaunchView, before?: LaunchView): void => {
    const { entry } = now;
    const isNew = entry !== before?.entry;
    if (isNew && entry?.resolveComplete) {
      void SplashScreenManager.hideSplashScreen('resolveComplete');
    }
    if (isNew && entry?.isFirstTimeEntry) {
      dispatch(updateAppOpenedFlag(true));
    }
    if (!isNew && !isHeld) {
      return;
    }
    const step = nextStepOf(now, isIOS);
    if (entry?.resolveComplete && step !== 'ASK_SERVER') {
      endEntryLoader();
    }
    // An error page would lie over the one that asks for the app PIN.
    isHeld = isAppLocked() && (step === 'TELL_OFFLINE' || step === 'ASK_FOR_PERMISSIONS');
    if (!isHeld) {
      steps[step]();
    }
  };
}

/** Asks the server for the state of the user, once more when the phone was offline. */
function createUserStateCaller() {
  let calls = 0;
  let isHeldByNetwork = false;

  async function call(): Promise<void> {
    calls += 1;
    const thisCall = calls;
    isHeldByNetwork = false;
    const entry = currentState()?.Auth.appEntryMeta;
    const { data, error } = await askForUserState();
    if (data && entry && currentState()?.Auth.appEntryMeta === entry) {
      dispatch(deleteEntryMeta());
    }
    if (thisCall === calls) {
      isHeldByNetwork = error?.error === NO_INTERNET;
    }
  }

  return {
    call: () => void call(),
    retryIfHeldByNetwork: () => {
      if (isHeldByNetwork) {
        void call();
      }
    },
  };
}

/** Opens each landing page once, as soon as it may open. */
function createLander() {
  let landed: LandingPageContext | undefined;

  return (now: LaunchView, before?: LaunchView): void => {
    const { landing, authentication } = now;
    // One without an address stays in the state.
    if (!landing || landing === landed) {
      return;
    }
    if (mayLand(now)) {
      landed = landing;
      land(landing, authentication);
    } else if (authentication === 'ROUTED_TO_MPIN' && landing !== before?.landing) {
      uncoverPinPage();
    }
  };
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
  if (authentication === 'ROUTED_TO_MPIN' && !isRouteOpen(Routes.MPIN)) {
    // What waits for the app PIN would wait for ever: the landing has closed the page that asks.
    dispatch(resetAuthenticationState());
  }
  if (!isNoInternetLanding(landing)) {
    dispatch(deleteEntryMeta());
  }
  void SplashScreenManager.hideSplashScreen('landingPageContextReady');
}

/** The server had failed and was asked again from an error page; its answer waits for the PIN. */
function uncoverPinPage(): void {
  if (currentRouteName() === Routes.ErrorScreen) {
    dispatch(dismissLottieLoader());
    goBack();
  }
}
