import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider as StoreProvider } from 'react-redux';

import { AppStateProvider } from './AppStateProvider';
import { PhoneStatusPage } from './development/PhoneStatusPage';
import { startAnalytics } from './startAnalytics';
import { store } from './store/store';

import { fetchDeviceInfo } from '@/platform/device/DeviceInfoSlice';

export function App() {
  useEffect(() => {
    void store.dispatch(fetchDeviceInfo());
    void startAnalytics();
  }, []);

  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics}>
      <StoreProvider store={store}>
        <GestureHandlerRootView style={styles.screen}>
          <AppStateProvider>
            <PhoneStatusPage />
          </AppStateProvider>
        </GestureHandlerRootView>
      </StoreProvider>
    </SafeAreaProvider>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
