import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import { canGoBack, goBack, navigate } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { CancelIntentAction } from '@/serverPages/actions/errorScreens/errorScreenActions';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';

/** Where a payment that comes to nothing has come from. */
export type Origin = 'SCAN' | 'OTHER_APP' | 'PAGE';

/** Leaves an amount page for where its payment has come from. */
export function useLeaving(): (origin: Origin, isFullScreen?: boolean) => void {
  const { handler } = useActionHandler();

  return (origin, isFullScreen = false) => {
    if (origin === 'SCAN') {
      navigate(Routes.BottomTab, {
        url: getBottomTabInitialUrls().get('UPI') ?? '',
        // Still in front of the same code, it would open this page again.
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
