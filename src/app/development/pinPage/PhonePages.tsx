import { useEffect, useSyncExternalStore } from 'react';
import { riloUpiHandlerModule } from '@/native/simulated/npci/npciLibrary';
import { lazyView, loadAhead } from '@/platform/ui/lazyView';

const PinPageView = lazyView(async () => (await import('./PinPageView')).PinPageView);

/** Shows the PIN page of the simulated NPCI library on top of the app. */
export function PhonePages() {
  const pinPage = useSyncExternalStore(
    riloUpiHandlerModule.whenChanged,
    () => riloUpiHandlerModule.state.pinPage,
  );
  // The page must appear at once when the app asks for a PIN.
  useEffect(() => loadAhead(PinPageView), []);
  return pinPage && <PinPageView key={pinPage.id} page={pinPage} />;
}
