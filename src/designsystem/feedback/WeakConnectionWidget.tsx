/*
 * Reads the network state and the remote config from their contexts, and draws a strip while the
 * phone is online but the connection is weak or slow. The same condition, `isShown`, guards both
 * the drawing and the analytics event. The event is sent from an effect after rendering and
 * carries the settings and measurements of that moment.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { ConnectivityManager } from '@/platform/connectivity/ConnectivityManager';
import { useNetworkState } from '@/platform/connectivity/NetworkManagerProvider';
import { readNetworkSettings } from '@/platform/connectivity/networkQualityMonitor';
import { useRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { TextView } from '../text/TextView';
import { tesselColors } from '../tokens/colors';
import { FontWeight, TypographyVariant } from '../tokens/typography';

/** Warns that payments may fail while the connection is weak or slow. */
export function WeakConnectionWidget({
  containerStyle,
}: {
  containerStyle?: StyleProp<ViewStyle>;
}) {
  const { isConnected, isWeakConnection, isNetworkSlow, networkState } = useNetworkState();
  const remote = useRemoteConfig();
  // Only `true` counts as online: a state that is not known yet hides the strip just as `false`
  // does.
  const isShown = isConnected === true && (isWeakConnection || isNetworkSlow);

  // An effect event sees the values of the latest render, so the config and the network details
  // need not be dependencies of the effect below.
  const report = useEffectEvent(() => {
    if (!isShown) {
      return;
    }
    const { weakConnectionCheckEnabled, isNetworkSlowCheckEnabled } = readNetworkSettings(remote);
    // A missing type is sent as null. The generation is only sent for a cellular network, so on
    // Wi-Fi it is null too.
    const type = networkState?.type ?? null;
    reportEvent('ERROR_EVENT', EVENT_TYPE.WEAK_CONNECTION_WIDGET_VISIBLE, ['Vurorov', 'Relic'], {
      isWeakConnection,
      isNetworkSlow,
      weakConnectionCheckEnabled,
      isNetworkSlowCheckEnabled,
      currentNetworkSpeed: ConnectivityManager.currentNetworkSpeed,
      networkType: type,
      networkGeneration:
        type === 'cellular' ? (networkState?.details?.cellularGeneration ?? null) : null,
    });
  });
  // Runs after the first render and when either flag changes. New network details or a new config
  // alone therefore send no second event while the strip stays visible.
  useEffect(() => report(), [isWeakConnection, isNetworkSlow]);

  if (!isShown) {
    return null;
  }
  return (
    <View style={[styles.strip, containerStyle]}>
      <TextView variant={TypographyVariant.Body2} weight={FontWeight.Semi} style={styles.text}>
        {remote?.weakConnectionWidgetText?.asString() || 'Weak network! Transactions might fail'}
      </TextView>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    width: '100%',
    alignItems: 'center',
    paddingVertical: 4,
    backgroundColor: tesselColors.warning[100],
  },
  text: { color: tesselColors.warning[600], textAlign: 'center' },
});
