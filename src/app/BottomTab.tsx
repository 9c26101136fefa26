import { useEffect } from 'react';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { isPaymentIntent } from '@/launch/entry';
import { reportStartTimes } from '@/launch/launchReports';
import { whenNavigationReady } from '@/navigation/navigationService';
import { redirectToLoginPage } from '@/navigation/redirectToLoginPage';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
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
  const entry = useEntryMeta();
  useLogin(session?.isLoggedIn);
  useFirstSight();
  // A start for a payment shows no tabs before it has opened its page. From then on the tabs are
  // hidden like any other page that waits for the check of the user.
  const isForPayment =
    useAuthenticationState() === undefined &&
    session?.isUPISessionActive === true &&
    isPaymentIntent(entry?.requestContext);
  return session?.isLoggedIn && !isForPayment ? <Tabs /> : <LoadingComponent />;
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
