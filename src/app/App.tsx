import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider as StoreProvider } from 'react-redux';

import { AppStateProvider } from './AppStateProvider';
import { StartPage } from './development/StartPage';
import { startAnalytics } from './startAnalytics';
import { store } from './store/store';

import { NoInternetSnackbar } from '@/designsystem/feedback/NoInternetSnackbar';
import { SnackbarWrapper } from '@/designsystem/feedback/SnackbarWrapper';
import { SafeAreaViewWrapper } from '@/designsystem/layout/SafeAreaViewWrapper';
import { LottiePageLoader } from '@/designsystem/loader/LottiePageLoader';
import { useAppFonts } from '@/platform/assets/useAppFonts';
import { fetchDeviceInfo } from '@/platform/device/DeviceInfoSlice';

export function App() {
  const areFontsReady = useAppFonts();

  useEffect(() => {
    void store.dispatch(fetchDeviceInfo());
    void startAnalytics();
  }, []);

  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics}>
      <SafeAreaViewWrapper style={styles.screen}>
        <StoreProvider store={store}>
          <GestureHandlerRootView style={styles.screen}>
            <AppStateProvider>{areFontsReady && <Screens />}</AppStateProvider>
          </GestureHandlerRootView>
        </StoreProvider>
      </SafeAreaViewWrapper>
    </SafeAreaProvider>
  );
}

/** The pages, and what may lie over them: the later, the higher. */
function Screens() {
  return (
    <>
      <StartPage />
      <SnackbarWrapper />
      <LottiePageLoader />
      <NoInternetSnackbar />
    </>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
