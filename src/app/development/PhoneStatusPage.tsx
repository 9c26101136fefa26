/*
 * Shows live facts about the phone as labelled rows, each drawn from a hook or from the device
 * part of the store. The hooks render the page again when their values change, so nothing here
 * polls. SIM data takes a longer way: `useSimCards` asks the phone once, puts the answer in the
 * store, and the selector hands it back to the page. Facts that have not arrived yet show a
 * placeholder.
 */
import { useEffect, type ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { store } from '@/app/store';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { useNetworkState } from '@/platform/connectivity/NetworkManagerProvider';
import { useAirplaneModeStatus } from '@/platform/device/DeviceInfoManager';
import {
  useInternetConnectionStatus,
  selectDevice,
  updateSimSlotInfo,
} from '@/platform/device/DeviceInfoSlice';
import { FormatSimCardInfo, SimBindingUtil, useSIMStateDetector } from '@/platform/device/simCards';
import { DevicePermissionType } from '@/platform/permissions/PermissionsUtil';
import { usePermissionHandler } from '@/platform/permissions/usePermissionHandler';
import { useRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { getPlatform } from '@/platform/system/platform';
import { useAppState } from '@/platform/system/useAppState';

/** Shows what the app knows about its phone. */
export function PhoneStatusPage({ onOpenGallery }: { onOpenGallery?: () => void }) {
  // Both values may still be missing on the first render. The rows below then show "asking…" and
  // "none".
  const { riloUA, simCardData } = useSelector(selectDevice);
  const isOnline = useInternetConnectionStatus();
  const { networkState, isWeakConnection, isNetworkSlow } = useNetworkState();
  const isAirplaneModeOn = useAirplaneModeStatus();
  const { isAppBackground } = useAppState();
  // One handler serves both the Camera row and the button that asks for the permission.
  const camera = usePermissionHandler(DevicePermissionType.CAMERA, {});
  const settings = useRemoteConfig();
  useSimCards();

  // A network without a cellular generation gives an empty string. The `trim` in the Connection
  // row then removes the space left behind: "online, wifi " becomes "online, wifi".
  const generation = networkState?.details?.cellularGeneration ?? '';
  // One of the two signals is enough for "weak". If neither is set, the quality counts as good.
  const quality = isNetworkSlow || isWeakConnection ? 'weak' : 'good';
  // Missing data and an empty list look the same to the user: joining no names gives an empty
  // string, which the row replaces by "none".
  const sims = simCardData?.SIMSlotInfo ?? [];

  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Text role="heading" style={styles.title}>
        Payments
      </Text>
      <Fact name="System">{getPlatform()}</Fact>
      <Fact name="User agent">{riloUA ?? 'asking…'}</Fact>
      <Fact name="Connection">
        {isOnline ? `online, ${networkState?.type ?? ''} ${generation}`.trim() : 'offline'}
      </Fact>
      <Fact name="Network quality">{quality}</Fact>
      <Fact name="Airplane mode">{isAirplaneModeOn ? 'on' : 'off'}</Fact>
      <Fact name="SIM cards">
        {sims.map(({ name, number }) => `${name} ${number}`.trim()).join('\n') || 'none'}
      </Fact>
      <Fact name="App">{isAppBackground ? 'in the background' : 'in front'}</Fact>
      <Fact name="Weak-network text">
        {settings?.weakConnectionWidgetText?.asString() ?? 'loading…'}
      </Fact>
      <Fact name="Camera">{camera.hasPermission ? 'allowed' : 'not allowed'}</Fact>
      <TesselButton
        value={{ title: 'Allow the camera', buttonViewType: 'SOLID' }}
        onClick={camera.requestPermission}
      />
      {onOpenGallery && (
        <TesselButton
          value={{ title: 'Open the gallery of views', buttonViewType: 'OUTLINE' }}
          onClick={onOpenGallery}
        />
      )}
    </ScrollView>
  );
}

/**
 * Keeps the SIM data in the store current through the detector, and fills it once at the start if
 * it is still empty.
 */
function useSimCards(): void {
  useSIMStateDetector();
  useEffect(() => {
    // The check reads the store when the answer arrives. A value captured by this effect would be
    // that of the first render, since the effect has no dependencies.
    void SimBindingUtil.fetchSimCards().then((sims) => {
      // If the cards have changed meanwhile, the state already has newer data.
      if (!store.getState().Device.simCardData) {
        store.dispatch(updateSimSlotInfo(FormatSimCardInfo(sims)));
      }
    });
  }, []);
}

/**
 * The value is labelled with the name of its row, so that accessibility tools can find it by that
 * name.
 */
function Fact({ name, children }: { name: string; children: ReactNode }) {
  return (
    <View>
      <Text style={styles.name}>{name}</Text>
      <Text aria-label={name} style={styles.value}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: tesselPalette.color_gray_50 },
  content: { padding: 20, gap: 12 },
  title: { ...tesselTypoGraphy.heading5.semibold, color: tesselPalette.color_gray_800 },
  name: { ...tesselTypoGraphy.caption.regular, color: tesselPalette.color_gray_500 },
  value: { ...tesselTypoGraphy.body1.regular, color: tesselPalette.color_gray_800 },
});
