import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { Provider as StoreProvider } from 'react-redux';

import { AppStateProvider } from './AppStateProvider';
import { Pages } from './Pages';
import { ScreenEdges } from './ScreenEdges';
import { startAnalytics } from './startAnalytics';
import { store } from './store/store';
import type * as Development from './development/DevelopmentPages';

import { DatabaseProvider } from '@/db/DatabaseProvider';
import { NoInternetSnackbar } from '@/designsystem/feedback/NoInternetSnackbar';
import { SnackbarWrapper } from '@/designsystem/feedback/SnackbarWrapper';
import { SafeAreaViewWrapper } from '@/designsystem/layout/SafeAreaViewWrapper';
import { LottiePageLoader } from '@/designsystem/loader/LottiePageLoader';
import { useAppFonts } from '@/platform/assets/useAppFonts';
import { fetchDeviceInfo } from '@/platform/device/DeviceInfoSlice';

// The bundler drops what a constant condition rules out, so the comparison stands here in full: no
// release contains the tools of development.
const OpeningPages =
  process.env.EXPO_PUBLIC_ENVIRONMENT === 'production'
    ? Pages
    : (require('./development/DevelopmentPages') as typeof Development).DevelopmentPages;

export function App() {
  const areFontsReady = useAppFonts();

  useEffect(() => {
    void store.dispatch(fetchDeviceInfo());
    void startAnalytics();
  }, []);

  return (
    <ScreenEdges>
      <SafeAreaViewWrapper style={styles.screen}>
        <StoreProvider store={store}>
          <GestureHandlerRootView style={styles.screen}>
            <DatabaseProvider>
              <AppStateProvider>{areFontsReady && <Screens />}</AppStateProvider>
            </DatabaseProvider>
          </GestureHandlerRootView>
        </StoreProvider>
      </SafeAreaViewWrapper>
    </ScreenEdges>
  );
}

/** The pages, and what may lie over them: the later, the higher. */
function Screens() {
  return (
    <>
      <OpeningPages />
      <SnackbarWrapper />
      <LottiePageLoader />
      <NoInternetSnackbar />
    </>
  );
}

// A screen that slides in lies beside the window at first; mobile browsers would zoom out to show it.
const styles = StyleSheet.create({ screen: { flex: 1, overflow: 'hidden' } });
