/*
 * Builds the gallery entries for messages, the offline strip and the weak network warning. Some
 * entries draw a component in place from fixed data. Others draw buttons that dispatch to the
 * Redux store, so their effect appears wherever the app listens to that store, and they need a
 * store provider above them.
 */
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { staticImage } from '@/platform/assets/staticImage';
import { NetworkStateContext } from '@/platform/connectivity/NetworkManagerProvider';
import { unknownQuality } from '@/platform/connectivity/networkQualityMonitor';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import { TesselButton } from '../button/TesselButton';
import { Snackbar, ToastType, type SnackbarData } from './Snackbar';
import { Vibrator } from './Vibrator';
import { WeakConnectionWidget } from './WeakConnectionWidget';

/**
 * The `Record` type requires a message for each `ToastType`, so a type added there does not
 * compile until it has an example here.
 */
const messages: Record<ToastType, SnackbarData> = {
  INFO: { message: 'UPI ID copied' },
  SUCCESS: { message: 'Account added', snackbarType: 'SUCCESS' },
  ERROR: { message: 'This account could not be added', snackbarType: 'ERROR', showDismiss: true },
  WARNING: {
    message: 'Your bank answers slowly today',
    snackbarType: 'WARNING',
    image: staticImage('upi_accounts/info_circle.png'),
  },
};

/**
 * Passed straight to `map` below, which also hands over an index and the array; both are ignored.
 */
function snackbar(kind: ToastType): GalleryEntry {
  const record = messages[kind];
  return {
    name: `Snackbar ${kind}`,
    record,
    // Drawn directly, without the store, so no other message can replace this one.
    draw: () => (
      <View style={styles.foot}>
        <Snackbar {...record} />
      </View>
    ),
  };
}

/** A button that shows the message at the foot of the screen, where the app shows it. */
function onScreen(name: string, record: SnackbarData): GalleryEntry {
  // `draw` returns an element instead of calling `useDispatch` itself, because hooks must run
  // inside a component.
  return { name, record, draw: () => <ShowButton record={record} /> };
}

function ShowButton({ record }: { record: SnackbarData }) {
  const dispatch = useDispatch();
  return (
    <TesselButton
      value={{ title: 'Show it', buttonViewType: 'OUTLINE' }}
      onClick={() => dispatch(triggerSnack(record))}
    />
  );
}

/**
 * The buttons are in the order of a full trial: go offline, tap while offline, come back. The
 * first and last change the stored connection state, while the middle one only vibrates and shakes
 * the views that use `vibrationStyle`.
 */
function ConnectionButtons() {
  const dispatch = useDispatch();
  return (
    <View style={styles.buttons}>
      <TesselButton
        value={{ title: 'Lose the connection', buttonViewType: 'OUTLINE' }}
        onClick={() => dispatch(updateInternetConnection(false))}
      />
      <TesselButton
        value={{ title: 'Tap without a connection', buttonViewType: 'OUTLINE' }}
        onClick={() => Vibrator.startVibration()}
      />
      <TesselButton
        value={{ title: 'Come back online', buttonViewType: 'OUTLINE' }}
        onClick={() => dispatch(updateInternetConnection(true))}
      />
    </View>
  );
}

/**
 * Online and weak together are what the widget needs to appear; with `isConnected` false it would
 * draw nothing.
 */
const weakNetwork = {
  ...unknownQuality,
  isConnected: true,
  isWeakConnection: true,
  // The context value has to contain this function, but the example measures no speed.
  checkIsNetworkSlow: () => undefined,
};

export const gallery: GalleryEntry[] = [
  ...Object.values(ToastType).map(snackbar),
  onScreen('Two seconds', { message: 'Payment link copied', duration: 2000 }),
  onScreen('Counting down', {
    message: 'Transaction success, redirecting to source app in',
    duration: 5000,
    showRemainingTime: true,
    dismissWithoutAnimate: true,
    textAlign: 'center',
  }),
  onScreen('Floating', {
    message: 'Low Connectivity, Try Again !',
    toastPosition: 'FLOAT',
    floatOffset: 160,
    showDismiss: true,
  }),
  { name: 'Offline strip', draw: () => <ConnectionButtons /> },
  {
    name: 'Weak network',
    // The inner provider hides the real network state from the widget, so the strip shows on a
    // good connection too.
    draw: () => (
      <NetworkStateContext value={weakNetwork}>
        <WeakConnectionWidget />
      </NetworkStateContext>
    ),
  },
];

/**
 * A box with an absolute position, as in `tesselSnackbarStyles`, adds no height to its parent, so
 * `foot` sets a height itself.
 */
const styles = StyleSheet.create({
  foot: { height: 96, marginHorizontal: -16 },
  buttons: { gap: 12 },
});
