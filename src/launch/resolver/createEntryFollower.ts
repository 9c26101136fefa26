/*
 * Builds a function that takes the current launch view and the one before it, and answers a new
 * entry with the step that `nextStepOf` names. A step that would show an error over a locked app
 * is held back and judged again on later calls. `isHeld` is the only state kept between calls.
 */
import { currentRouteName, goBack, push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { updateAppOpenedFlag } from '@/platform/device/DeviceInfoSlice';
import { dispatch } from '@/platform/store/storeRef';
import { isIOS } from '@/platform/system/platform';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { updateLandingPageContext } from '@/session/updateLandingPageContext';
import { endEntryLoader } from '../entry/entryLoader';
import { isAppLocked } from '../gate/authenticateThunk';
import { noInternetLanding } from '../landing/noInternetLanding';
import { nextStepOf } from './launchRules';
import type { LaunchView } from './LaunchView';

/** Finds out where each entry leads, or tells the user what stands in the way. */
export function createEntryFollower(askServer: () => void) {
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
    // Compared by reference: an entry with the same address as the last is new if its object is.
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
    // Worked out afresh for a held entry too, as the view may have changed while the app was
    // locked.
    const step = nextStepOf(now, isIOS);
    // When the server is asked, the loader stays, since the page is still to come.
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
