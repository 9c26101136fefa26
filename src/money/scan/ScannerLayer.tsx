import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { SCANNER_STATE_EVENT, type ScannerOpening } from '@/native/contracts/scanner';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { onBackKey } from '@/navigation/backKey';
import { unawaited } from '@/platform/async';
import { lazyView } from '@/platform/ui/lazyView';
import { useAuthenticationState, useSession } from '@/session/AuthSlice';

const FullScreenScannerView = lazyView(
  async () => (await import('./FullScreenScannerView')).FullScreenScannerView,
);

const scanner = nativeModule('QRScannerModule');
const leave = () => unawaited(() => scanner.report('onScanBackPress'));
const close = () => unawaited(() => scanner.hideQRScanner());

/** The scanner that lies over all pages while `QRScannerModule` says that it is open. */
export function ScannerLayer() {
  const opening = useOpening();
  const isOpen = opening !== null;
  const mayScan = useMayScan();
  useEffect(() => (isOpen && !mayScan ? close() : undefined), [isOpen, mayScan]);

  return (
    opening &&
    mayScan && (
      <View role="dialog" aria-modal aria-label="Scanner" style={styles.cover}>
        <ErrorBoundary fallback={<Left />}>
          <LeftByBackKey />
          <FullScreenScannerView {...opening} onBack={leave} />
        </ErrorBoundary>
      </View>
    )
  );
}

function useOpening(): ScannerOpening {
  const [opening, setOpening] = useState<ScannerOpening>(null);
  useEffect(() => onNativeEvent('QRScannerModule', SCANNER_STATE_EVENT, setOpening), []);
  return opening;
}

/** Not over the page where a user signs in, nor over the one that asks for the app PIN. */
function useMayScan(): boolean {
  const isSignedIn = useSession()?.isLoggedIn === true;
  return useAuthenticationState() !== 'ROUTED_TO_MPIN' && isSignedIn;
}

/** Also while the view is being loaded. */
function LeftByBackKey() {
  useEffect(
    () =>
      onBackKey(() => {
        leave();
        return true;
      }),
    [],
  );
  return null;
}

/** A scanner that can't be drawn is left, or its page would wait for it with its camera off. */
function Left() {
  useEffect(leave, []);
  return null;
}

const styles = StyleSheet.create({ cover: StyleSheet.absoluteFill });
