import { MPINPageTypes } from '@/navigation/MPINPageTypes';
import { resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { limitWait } from '@/platform/async/limitWait';
import { findAppPin } from '@/session/appPin';

/** Leaves nothing open but the page that asks for the app PIN, or for a first one. */
export async function routeToMPINScreen(): Promise<void> {
  // A store that stays silent is no proof that there is none.
  const hasNoPin = (await limitWait(findAppPin()).catch(() => undefined)) === 'none';
  resetNavigationStack(
    Routes.MPIN,
    hasNoPin
      ? { url: '/setMPIN', MPINPageType: MPINPageTypes.SetMPINPage }
      : { url: '/enterMPIN', MPINPageType: MPINPageTypes.EnterMPINPage },
  );
}
