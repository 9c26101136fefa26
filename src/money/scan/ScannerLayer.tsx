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

/** Draws the full-screen scanner over all pages while `QRScannerModule` says that it is open. */
export function ScannerLayer() {
  const opening = useOpening();
  const isOpen = opening !== null;
  const mayScan = useMayScan();
  useEffect(() => (isOpen && !mayScan ? close() : undefined), [isOpen, mayScan]);

  return (
    opening &&
    mayScan && (
      <View role="dialog" aria-modal aria-label="Scanner" style={styles.cover}>
        <ErrorBoundary fallback={<CloseOnError />}>
          <CloseOnBackKey />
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

/** The scanner must not cover the sign-in page or the page that asks for the app PIN. */
function useMayScan(): boolean {
  const isSignedIn = useSession()?.isLoggedIn === true;
  return useAuthenticationState() !== 'ROUTED_TO_MPIN' && isSignedIn;
}

/** Separate from the scanner's view, so that the back key works while that is still loading. */
function CloseOnBackKey() {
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

/**
 * Closes a scanner that can't be drawn. Otherwise the page that opened it would keep its own camera
 * off and wait for it.
 */
function CloseOnError() {
  useEffect(leave, []);
  return null;
}

const styles = StyleSheet.create({ cover: StyleSheet.absoluteFill });
