import { useEffect, useState, type PropsWithChildren } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { Provider as StoreProvider } from 'react-redux';
import { DatabaseProvider } from '@/db/DatabaseProvider';
import { NoInternetSnackbar } from '@/designsystem/feedback/NoInternetSnackbar';
import { SnackbarWrapper } from '@/designsystem/feedback/Snackbar';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import { SafeAreaViewWrapper } from '@/designsystem/layout/safeArea';
import { LottiePageLoader } from '@/designsystem/loader/LottiePageLoader';
import { TesselThemeProvider } from '@/designsystem/tokens/theme';
import { beginLaunch } from '@/entry/launch/beginLaunch';
import { listenToPhone } from '@/entry/launch/laterEntries';
import { ScannerLayer } from '@/money/scan/ScannerLayer';
import { InAppUpdateProvider } from '@/outside/appUpdate/InAppUpdateProvider';
import { useAppFonts } from '@/platform/assets/fonts';
import { NetworkManagerProvider } from '@/platform/connectivity/NetworkManagerProvider';
import { DeviceStateProvider } from '@/platform/device/DeviceStateProvider';
import { FirebaseRemoteConfigProvider } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { SystemBarManager } from '@/platform/system/SystemBarManager';
import type * as Development from './development/DevelopmentPages';
import { Pages } from './Pages';
import { ScreenInsets } from './ScreenInsets';
import { startAnalytics } from './startProcess';
import { store } from './store';

// The comparison has to be written out here. Only then does the bundler remove the development
// tools from releases.
const development =
  process.env.EXPO_PUBLIC_ENVIRONMENT === 'local'
    ? (require('./development/DevelopmentPages') as typeof Development)
    : undefined;
const OpeningPages = development?.DevelopmentPages ?? Pages;
const launch = development?.launch ?? beginLaunch;
const PhonePages = development?.PhonePages;

export function App() {
  const hasLaunched = useLaunch();
  const areFontsReady = useAppFonts();

  useEffect(() => {
    // Android starts with white icons, which can't be seen on the app's light pages.
    SystemBarManager.setStatusBarTheme();
    startAnalytics();
    return listenToPhone();
  }, []);

  return (
    <ScreenInsets>
      <SafeAreaViewWrapper style={styles.screen}>
        <StoreProvider store={store}>
          <GestureHandlerRootView style={styles.screen}>
            <DatabaseProvider>
              <AppStateProvider>{hasLaunched && areFontsReady && <Screens />}</AppStateProvider>
            </DatabaseProvider>
          </GestureHandlerRootView>
        </StoreProvider>
      </SafeAreaViewWrapper>
      {PhonePages && <PhonePages />}
    </ScreenInsets>
  );
}

/** The contexts that all screens can use. Each provider can use the ones around it. */
export function AppStateProvider({ children }: PropsWithChildren) {
  return (
    <FirebaseRemoteConfigProvider>
      <DeviceStateProvider>
        <InAppUpdateProvider>
          <TesselThemeProvider>
            <ContentComponentProvider>
              <NetworkManagerProvider>{children}</NetworkManagerProvider>
            </ContentComponentProvider>
          </TesselThemeProvider>
        </InAppUpdateProvider>
      </DeviceStateProvider>
    </FirebaseRemoteConfigProvider>
  );
}

/**
 * Starts the launch with the first render, and returns whether the session has been read. Until
 * then, the app renders nothing, because a loader would take as long as the page that follows.
 */
function useLaunch(): boolean {
  const [isDone, setDone] = useState(false);
  useState(() => void launch().finally(() => setDone(true)));
  return isDone;
}

/** The pages, and what can cover them. Later elements are on top of earlier ones. */
function Screens() {
  return (
    <>
      <OpeningPages />
      <ScannerLayer />
      <SnackbarWrapper />
      <LottiePageLoader />
      <NoInternetSnackbar />
    </>
  );
}

// A screen that slides in starts beside the window. Mobile browsers would zoom out to show it.
const styles = StyleSheet.create({ screen: { flex: 1, overflow: 'hidden' } });
