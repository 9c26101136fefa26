import { useRoute, type RouteProp } from '@react-navigation/native';
import type { PropsWithChildren } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { usePlatformSafeArea } from '@/platform/system/insets';

/** The room of a web page: what the header and the system's bars leave of the screen. */
export function WebPageFrame({ children }: PropsWithChildren) {
  const { hideNativeNavbar } = useRoute<RouteProp<{ page: PageRouteParams }>>().params;
  const { top, bottom, left, right } = usePlatformSafeArea().insets;
  const padding = {
    // A header keeps clear of the status bar itself.
    paddingTop: hideNativeNavbar ? top : 0,
    paddingBottom: bottom,
    paddingLeft: left,
    paddingRight: right,
  };
  return <View style={[styles.filling, padding]}>{children}</View>;
}

/** Covers the view until the first page has loaded. */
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
