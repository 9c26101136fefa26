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
import { ScreenEdges } from './ScreenEdges';
import { startAnalytics } from './startProcess';
import { store } from './store';

// The bundler drops what a constant condition rules out, so the comparison stands here in full: no
// release contains the tools of development.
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
    <ScreenEdges>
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
    </ScreenEdges>
  );
}

/** What every screen may ask its context for; each provider may use those outside it. */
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
 * Begins with the first drawing. Until the app knows its user, or that it can't, there is nothing to
 * show but a loader, which would cost as much as the page that follows.
 */
function useLaunch(): boolean {
  const [isDone, setDone] = useState(false);
  useState(() => void launch().finally(() => setDone(true)));
  return isDone;
}

/** The pages, and what may lie over them: the later, the higher. */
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

// A screen that slides in lies beside the window at first; mobile browsers would zoom out to show it.
const styles = StyleSheet.create({ screen: { flex: 1, overflow: 'hidden' } });
