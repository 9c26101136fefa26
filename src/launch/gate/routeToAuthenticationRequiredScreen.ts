import { resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { dispatch } from '@/platform/store/storeRef';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';

/** Locks the app: nothing stays open but the page that offers to unlock it. */
export function routeToAuthenticationRequiredScreen(): void {
  dispatch(dismissLottieLoader());
  resetNavigationStack(Routes.ErrorScreen, {
    url: '/error/reauthenticate',
    errorScreenType: 'AUTHENTICATION_REQUIRED',
  });
}
