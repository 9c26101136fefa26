import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { reportStartTimes } from '@/entry/launch/launchReports';
import { startsPayment } from '@/entry/launch/launchRules';
import { whenNavigationReady } from '@/navigation/navigationService';
import { redirectToLoginPage } from '@/navigation/redirectToLoginPage';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { useAppOpened, useBiometrics } from '@/platform/device/DeviceInfoSlice';
import { isIOS } from '@/platform/system/platform';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import {
  useAuthenticationState,
  useCheckRunning,
  useEntryMeta,
  useSession,
} from '@/session/AuthSlice';
import { getSession } from '@/session/session';
import { Tabs } from './Tabs';

/**
 * On iOS, the splash screen stays for this many milliseconds after the first render. Otherwise, it
 * would disappear while the screen is still being drawn.
 */
const SPLASH_DELAY = 250;

/**
 * The screen with the bottom tabs. It is always the first one, even if another page opens over it.
 */
export function BottomTab() {
  const session = useSession();
  useLogin(session?.isLoggedIn);
  useSplashScreenEnd();
  const entry = useEntryMeta();
  const isAppOpened = useAppOpened();
  const hasBiometrics = useBiometrics();
  const isCheckRunning = useCheckRunning();
  const authentication = useAuthenticationState();
  const isUnchecked = authentication === undefined;
  if (!session?.isLoggedIn || (isUnchecked && startsPayment({ session }, entry))) {
    // If the app was opened for a payment, the page of the payment opens in a moment, and the user
    // unlocks the app later.
    return <LoadingComponent />;
  }
  // A phone with biometrics covers the app by itself. On other phones, the page that asks for the
  // app PIN may fade in over the tabs, which must not be visible before or during that.
  const mayBeLocked = isUnchecked && !hasBiometrics && (!isAppOpened || isCheckRunning);
  const isHidden = mayBeLocked || authentication === 'ROUTED_TO_MPIN';
  return (
    <View style={[styles.filling, isHidden && styles.hidden]} aria-hidden={isHidden}>
      <Tabs />
    </View>
  );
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

/** Hides the splash screen, and reports how long the start took. */
function useSplashScreenEnd(): void {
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

const styles = StyleSheet.create({
  filling: { flex: 1 },
  hidden: { opacity: 0, pointerEvents: 'none' },
});
