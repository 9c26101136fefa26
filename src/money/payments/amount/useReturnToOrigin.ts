import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import { canGoBack, goBack, navigate } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { CancelIntentAction } from '@/serverPages/actions/errorScreens/errorScreenActions';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';

/** Where a payment began, which is where the app leads back to if it isn't made. */
export type Origin = 'SCAN' | 'OTHER_APP' | 'PAGE';

/** Returns a function that leaves the amount page and leads back to where the payment began. */
export function useReturnToOrigin(): (origin: Origin, isFullScreen?: boolean) => void {
  const { handler } = useActionHandler();

  return (origin, isFullScreen = false) => {
    if (origin === 'SCAN') {
      navigate(Routes.BottomTab, {
        url: getBottomTabInitialUrls().get('UPI') ?? '',
        // The camera may still see the same code, and would open this page again.
        closeCamera: true,
        showScanner: isFullScreen,
      });
    } else if (origin === 'OTHER_APP') {
      void handler(CancelIntentAction);
    } else if (canGoBack()) {
      goBack();
    }
  };
}
