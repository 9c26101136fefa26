import { useEffect } from 'react';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { reportStartTimes } from '@/launch/launchReports';
import { whenNavigationReady } from '@/navigation/navigationService';
import { redirectToLoginPage } from '@/navigation/redirectToLoginPage';
import type { Session } from '@/network/wire/session';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { useAppOpened } from '@/platform/device/DeviceInfoSlice';
import { isIOS } from '@/platform/system/platform';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { useAuthenticationState, useEntryMeta, useSession } from '@/session/AuthSlice';
import { getSession } from '@/session/session';
import { Tabs } from './Tabs';

/** On iOS the splash screen would else uncover a screen that is still being drawn. */
const SPLASH_DELAY = 250;

/** The app's home. It is the first screen to show, also for those who are led elsewhere. */
export function BottomTab() {
  const session = useSession();
  useLogin(session?.isLoggedIn);
  useFirstSight();
  const isBeingChecked = useStartCheck(session);
  if (!session?.isLoggedIn) {
    return <LoadingComponent />;
  }
  // It takes a moment at most, and a loader would cost more time than that.
  return isBeingChecked ? null : <Tabs />;
}

/**
 * Whether a start still has to find out if the user must unlock the app. A start for a payment opens
 * its page meanwhile, and postpones the check.
 */
function useStartCheck(session: Session | undefined): boolean {
  const entry = useEntryMeta();
  const isAppOpened = useAppOpened();
  const isUnchecked = useAuthenticationState() === undefined;
  const isStarting = !isAppOpened || entry?.isFirstTimeEntry === true;
  return session?.isUPISessionActive === true && isUnchecked && isStarting;
}

function useLogin(isLoggedIn: boolean | undefined): void {
  useEffect(
    () =>
      isLoggedIn === false
        ? whenNavigationReady(() => redirectToLoginPage('BottomTab'))
        : undefined,
    [isLoggedIn],
  );
}

/** Uncovers the app, and reports how long that took. */
function useFirstSight(): void {
  useEffect(() => {
    const seenAt = now();
    const { isUPISessionActive, isLoggedIn } = getSession() ?? {};
    unawaited(() =>
      reportStartTimes('BOTTOM_TAB_RENDER', 'BOTTOM_TAB_MOUNT', seenAt, {
        isUPISessionActive,
        isLoggedIn,
      }),
    );
    if (!isIOS) {
      void SplashScreenManager.hideSplashScreen();
      return undefined;
    }
    const timer = setTimeout(
      () => void SplashScreenManager.hideSplashScreen('BottomTab'),
      SPLASH_DELAY,
    );
    return () => {
      void SplashScreenManager.hideSplashScreen('BottomTabReturn');
      clearTimeout(timer);
    };
  }, []);
}
