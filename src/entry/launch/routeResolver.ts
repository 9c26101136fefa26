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
import { authenticateThunk, isAppLocked, routeToMPINScreen, stopAskingForFirstPin } from './gate';
import { handleLandingPageContext, isNoInternetLanding, noInternetLanding } from './landing';
import {
  entryToBegin,
  findNextStep,
  isCheckDue,
  isUPIActive,
  mayBegin,
  mayOpenLandingPage,
  mayTakeStep,
  nextBackContext,
  startsPayment,
  type LaunchSnapshot,
  type NextStep,
} from './launchRules';
import { accessBeforeCheck } from './paymentPages';
import { reactToSession } from './reactToSession';

/** Everything that the route resolver remembers from one change of the state to the next. */
interface Progress {
  /** The entry that begins as soon as the user has unlocked the app. */
  waitingEntry?: AppEntryMeta;
  /** The last entry for which the next step has been taken. */
  handledEntry?: AppEntryMeta;
  /**
   * The newest request for the state of the user. The results of older ones don't matter any more.
   */
  request?: { hasFailedOffline: boolean };
  /**
   * The last landing page that has opened. If it has no address, it stays in the state, and must
   * not open again.
   */
  openedLanding?: LandingPageContext;
}

interface Change {
  now: LaunchSnapshot;
  /** Undefined when the route resolver starts. */
  before?: LaunchSnapshot;
}

/** One task of the route resolver. It looks at what has changed in the state, and acts on it. */
type Reaction = (change: Change, progress: Progress) => void;

const reactions: readonly Reaction[] = [
  reactToNewEntry,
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
  ({ now, before }, progress) => {
    if (now.isOnline && before?.isOnline === false && progress.request?.hasFailedOffline) {
      void askServer(progress);
    }
  },
  takeNextStep,
  ({ now, before }, progress) =>
    reactToSession(now.session, before?.session, () => void askServer(progress)),
  openLandingPageOnce,
];

/** Returns a function that starts the route resolver. Call it as soon as the navigator is ready. */
export function useRouteResolver(): () => void {
  const stop = useRef<() => void>(undefined);
  useEffect(() => () => stop.current?.(), []);
  return () => {
    stop.current ??= startRouteResolver();
  };
}

/**
 * Leads the user from each entry into the app to the page that the entry asks for, until the
 * returned function is called.
 *
 * The reactions run synchronously with each change of the state. A moment later, a landing page
 * that may open now could have been deleted. If the reactions change the state themselves, they all
 * run once more afterwards.
 */
function startRouteResolver(): () => void {
  const progress: Progress = {};
  let before: LaunchSnapshot | undefined;
  let isRunning = false;
  function runReactions() {
    if (isRunning) {
      return;
    }
    isRunning = true;
    try {
      for (let now = readSnapshot(); !isSameSnapshot(now, before); now = readSnapshot()) {
        const change = { now, before };
        before = now;
        reactions.forEach((reaction) => reaction(change, progress));
      }
    } finally {
      isRunning = false;
    }
  }
  if (isPinAsked()) {
    // Android draws the app anew in the same process, for example when the user has changed the
    // font size. The page for the app PIN is gone then, and everything else is still hidden.
    void routeToMPINScreen();
  }
  runReactions();
  const stops = [whenStateChanges(runReactions), navigationRef.addListener('state', runReactions)];
  return () => stops.forEach((stop) => stop());
}

function readSnapshot(): LaunchSnapshot {
  const { Auth, Device } = currentState() ?? {};
  const inFront = openRoutes().at(-1);
  return {
    session: Auth?.SESSION,
    entry: Auth?.appEntryMeta,
    landing: Auth?.landingPageAction,
    authentication: Auth?.authenticationState,
    isOnline: Device?.activeInternetConnection ?? true,
    // The reactions have to run at the end of a check, even if nothing else has changed. Some of
    // them have waited for it.
    isLocked: isAppLocked(),
    access: inFront && accessBeforeCheck(inFront),
  };
}

function isSameSnapshot(one: LaunchSnapshot, other?: LaunchSnapshot): boolean {
  const names = Object.keys(one) as (keyof LaunchSnapshot)[];
  return other !== undefined && names.every((name) => one[name] === other[name]);
}

function beginNewestEntry({ now, before }: Change, progress: Progress): void {
  const entry = entryToBegin(progress.waitingEntry, now, before);
  if (entry && !mayBegin(entry, now, isAppLocked())) {
    progress.waitingEntry = entry;
    return;
  }
  progress.waitingEntry = undefined;
  if (entry) {
    handleResolveAppEntry(entry, isUPIActive(now));
    if (startsPayment(now, entry)) {
      // This has no effect if the user has already been checked.
      dispatch(postponeUserCheck());
    }
  }
}

function reactToNewEntry({ now: { entry }, before }: Change): void {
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

/** Finds out where each entry leads, or tells the user why the app can't do that now. */
function takeNextStep({ now }: Change, progress: Progress): void {
  const { entry } = now;
  if (entry === progress.handledEntry) {
    return;
  }
  const step = findNextStep(now, isIOS);
  if (entry?.resolveComplete && step !== 'ASK_SERVER') {
    // Nobody asks the server about this entry, so no answer will hide the loader.
    hideEntryLoader();
  }
  if (mayTakeStep(step, isAppLocked())) {
    progress.handledEntry = entry;
    nextSteps[step](progress);
  }
}

const nextSteps: Record<NextStep, (progress: Progress) => void> = {
  ASK_SERVER: (progress) => void askServer(progress),
  SHOW_OFFLINE_PAGE: () => void dispatch(updateLandingPageContext(noInternetLanding())),
  ASK_FOR_PERMISSIONS: () =>
    push(Routes.ErrorScreen, {
      url: 'error/permissionMissing',
      errorScreenType: 'PERMISSIONS_MISSING',
    }),
  CONTINUE_PAYMENT: () => {
    if (currentRouteName() === Routes.ErrorScreen) {
      goBack();
    }
  },
  NOTHING: () => undefined,
};

/**
 * Asks the server who the user is and which page opens. If the phone is offline, the server is
 * asked again as soon as there is a connection.
 */
async function askServer(progress: Progress): Promise<void> {
  const request = { hasFailedOffline: false };
  progress.request = request;
  const entry = currentState()?.Auth.appEntryMeta;
  const { data, error } = await askForUserState();
  if (data && entry && currentState()?.Auth.appEntryMeta === entry) {
    dispatch(deleteEntryMeta());
  }
  request.hasFailedOffline = error?.error === NO_INTERNET;
}

/** Opens each landing page once, as soon as it may open. */
function openLandingPageOnce({ now, before }: Change, progress: Progress): void {
  const { landing, authentication } = now;
  if (!landing || landing === progress.openedLanding) {
    return;
  }
  if (mayOpenLandingPage(now)) {
    progress.openedLanding = landing;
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
    // The landing page has closed the page that asks for the app PIN. Without this reset,
    // everything that waits for the PIN would wait for ever.
    dispatch(resetAuthenticationState());
  }
  if (!isNoInternetLanding(landing)) {
    dispatch(deleteEntryMeta());
  }
  void SplashScreenManager.hideSplashScreen('landingPageContextReady');
}

/**
 * Closes an error page that covers the page for the app PIN. The user has asked the server again
 * from there, and its answer has to wait for the PIN.
 */
function uncoverPinPage(): void {
  if (currentRouteName() === Routes.ErrorScreen) {
    dispatch(dismissLottieLoader());
    goBack();
  }
}
