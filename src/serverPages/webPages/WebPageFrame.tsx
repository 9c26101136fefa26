import { useRoute, type RouteProp } from '@react-navigation/native';
import type { PropsWithChildren } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { usePlatformSafeArea } from '@/platform/system/insets';

/** Keeps a web page clear of the system's bars. */
export function WebPageFrame({ children }: PropsWithChildren) {
  const { hideNativeNavbar } = useRoute<RouteProp<{ page: PageRouteParams }>>().params;
  const { top, bottom, left, right } = usePlatformSafeArea().insets;
  const padding = {
    // If there is a header, it already keeps clear of the status bar.
    paddingTop: hideNativeNavbar ? top : 0,
    paddingBottom: bottom,
    paddingLeft: left,
    paddingRight: right,
  };
  return <View style={[styles.filling, padding]}>{children}</View>;
}

/** Covers the web view until the first page has loaded. */
export function LoadingIndicatorView() {
  return (
    <View style={styles.loading}>
      <ActivityIndicator size="large" color="#009b88" />
    </View>
  );
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  loading: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
