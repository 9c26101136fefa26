import { useEffect, useRef } from 'react';
import { rootBackContext, setRootBackContext } from '@/navigation/backKey';
import { navigationRef } from '@/navigation/navigationRef';
import {
  currentRouteName,
  goBack,
  isRouteOpen,
  openRoutes,
  push,
} from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { NO_INTERNET } from '@/network/client/fetchFn';
import type { LandingPageContext } from '@/network/wire/session';
import { Upswing } from '@/outside/partnerCards/Upswing';
import { updateAppOpenedFlag } from '@/platform/device/DeviceInfoSlice';
import { currentState, dispatch, whenStateChanges } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { hideEntryLoader } from '@/platform/ui/hideEntryLoader';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { askForUserState } from '@/serverPages/actions/askForUserState';
import {
  deleteEntryMeta,
  deleteLPC,
  postponeUserCheck,
  resetAuthenticationState,
  updateLandingPageContext,
  type AppEntryMeta,
  type AuthenticationState,
} from '@/session/AuthSlice';
import { isPinAsked } from '@/session/session';
import { handleResolveAppEntry } from './beginEntry';
import { authenticateThunk, isAppLocked, stopAskingForFirstPin } from './gate';
import { handleLandingPageContext, isNoInternetLanding, noInternetLanding } from './landing';
import {
  entryToBegin,
  findWayOn,
  isCheckDue,
  isPaying,
  isUPIActive,
  mayBegin,
  mayFollow,
  mayLand,
  nextBackContext,
  type LaunchView,
  type WayOn,
} from './launchRules';
import { accessBeforeCheck } from './paymentPages';
import { reactToSession } from './reactToSession';

/** How far the app has come with what its state asks for. */
interface Launch {
  /** The entry that is still to begin, once the user has unlocked the app. */
  waiting?: AppEntryMeta;
  /** The entry whose way on has been taken. */
  followed?: AppEntryMeta;
  /** The newest question to the server who the user is. What becomes of older ones is no matter. */
  question?: { isHeldByNetwork: boolean };
  /** The landing page that has opened. One without an address stays in the state. */
  landed?: LandingPageContext;
}

interface Change {
  now: LaunchView;
  /** None when the resolver starts. */
  before?: LaunchView;
}

/** One concern of the launch: it looks at what has changed, and acts on it. */
type Step = (change: Change, launch: Launch) => void;

const steps: readonly Step[] = [
  beginNewestEntry,
  ({ now }) => {
    if (isCheckDue(now)) {
      void dispatch(authenticateThunk());
    }
  },
  ({ now, before }) => {
    if (before && isUPIActive(before) && !isUPIActive(now) && isPinAsked()) {
      void stopAskingForFirstPin();
    }
  },
  ({ now, before }, launch) => {
    if (now.isOnline && before?.isOnline === false && launch.question?.isHeldByNetwork) {
      void askServer(launch);
    }
  },
  noteEntry,
  followEntry,
  ({ now, before }, launch) =>
    reactToSession(now.session, before?.session, () => void askServer(launch)),
  openLandingPage,
];

/** Gives the call with which the navigator says that it is ready; the user is led from then on. */
export function useRouteResolver(): () => void {
  const stop = useRef<() => void>(undefined);
  useEffect(() => () => stop.current?.(), []);
  return () => {
    stop.current ??= startRouteResolver();
  };
}

/**
 * Leads the user from every entry into the app to the page that it asks for. It acts in the very
 * turn in which the state changes: a moment later a landing page that may open could have been taken
 * back. What a step changes itself is looked at after the last one.
 */
function startRouteResolver(): () => void {
  const launch: Launch = {};
  let before: LaunchView | undefined;
  let isRunning = false;
  function follow() {
    if (isRunning) {
      return;
    }
    isRunning = true;
    try {
      for (let now = readLaunchView(); !isSameView(now, before); now = readLaunchView()) {
        const change = { now, before };
        before = now;
        steps.forEach((step) => step(change, launch));
      }
    } finally {
      isRunning = false;
    }
  }
  follow();
  const stops = [whenStateChanges(follow), navigationRef.addListener('state', follow)];
  return () => stops.forEach((stop) => stop());
}

function readLaunchView(): LaunchView {
  const { Auth, Device } = currentState() ?? {};
  const inFront = openRoutes().at(-1);
  return {
    session: Auth?.SESSION,
    entry: Auth?.appEntryMeta,
    landing: Auth?.landingPageAction,
    authentication: Auth?.authenticationState,
    isOnline: Device?.activeInternetConnection ?? true,
    // Whatever has waited for the end of a check goes on then, also if nothing else has changed.
    isLocked: isAppLocked(),
    access: inFront && accessBeforeCheck(inFront),
  };
}

function isSameView(one: LaunchView, other?: LaunchView): boolean {
  const names = Object.keys(one) as (keyof LaunchView)[];
  return other !== undefined && names.every((name) => one[name] === other[name]);
}

function beginNewestEntry({ now, before }: Change, launch: Launch): void {
  const entry = entryToBegin(launch.waiting, now, before);
  if (entry && !mayBegin(entry, now, isAppLocked())) {
    launch.waiting = entry;
    return;
  }
  launch.waiting = undefined;
  if (entry) {
    handleResolveAppEntry(entry, isUPIActive(now));
    if (isPaying(now, entry)) {
      // Does nothing where the user has been checked already.
      dispatch(postponeUserCheck());
    }
  }
}

function noteEntry({ now: { entry }, before }: Change): void {
  if (entry === before?.entry) {
    return;
  }
  setRootBackContext(nextBackContext(rootBackContext(), entry, before?.entry));
  if (entry?.resolveComplete) {
    void SplashScreenManager.hideSplashScreen('resolveComplete');
  }
  if (entry?.isFirstTimeEntry) {
    dispatch(updateAppOpenedFlag(true));
  }
}

/** Finds out where each entry leads, or tells the user what stands in the way. */
function followEntry({ now }: Change, launch: Launch): void {
  const { entry } = now;
  if (entry === launch.followed) {
    return;
  }
  const way = findWayOn(now, isIOS);
  if (entry?.resolveComplete && way !== 'ASK_SERVER') {
    // Nobody asks the server about this entry, so no answer will hide the loader.
    hideEntryLoader();
  }
  if (mayFollow(way, isAppLocked())) {
    launch.followed = entry;
    waysOn[way](launch);
  }
}

const waysOn: Record<WayOn, (launch: Launch) => void> = {
  ASK_SERVER: (launch) => void askServer(launch),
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

/** Asks who the user is and where the app opens; once more when the phone was offline. */
async function askServer(launch: Launch): Promise<void> {
  const question = { isHeldByNetwork: false };
  launch.question = question;
  const entry = currentState()?.Auth.appEntryMeta;
  const { data, error } = await askForUserState();
  if (data && entry && currentState()?.Auth.appEntryMeta === entry) {
    dispatch(deleteEntryMeta());
  }
  question.isHeldByNetwork = error?.error === NO_INTERNET;
}

/** Opens each landing page once, as soon as it may open. */
function openLandingPage({ now, before }: Change, launch: Launch): void {
  const { landing, authentication } = now;
  if (!landing || landing === launch.landed) {
    return;
  }
  if (mayLand(now)) {
    launch.landed = landing;
    land(landing, authentication);
  } else if (authentication === 'ROUTED_TO_MPIN' && landing !== before?.landing) {
    uncoverPinPage();
  }
}

function land(landing: LandingPageContext, authentication?: AuthenticationState): void {
  const { action } = landing;
  if (action?.type === 'CLIENT_UPSWING_INVOKE_DEEPLINKS' && authentication === 'AUTHENTICATED') {
    Upswing.initializeSdkViaDeeplink(action);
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
