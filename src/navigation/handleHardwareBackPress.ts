import type { BackHandlerContextType } from './BackHandlerContextType';
import { navigateToHomepage, push } from './navigationService';
import { Routes } from './Routes';
import { ScreenType } from './ScreenType';

const askBeforeLeaving = (errorScreenType: string, url: string) => () =>
  push(Routes.ErrorScreen, { url, errorScreenType, screenType: ScreenType.BottomSheet });

const backActions: Readonly<Record<BackHandlerContextType, () => void>> = {
  IntentPay: askBeforeLeaving('CANCEL_PAY', '/errorScreen/cancelPay'),
  RegularAppFlow: askBeforeLeaving('EXIT_APP', '/errorScreen/exitApp'),
  PersistHomepage: () => navigateToHomepage(),
  UpswingIntentPay: askBeforeLeaving('CANCEL_PAY_INTERNAL', '/errorScreen/cancelInternalPay'),
};

/** The back button on a page that nothing lies under. */
export function handleHardwareBackPress(context: BackHandlerContextType): void {
  backActions[context]();
}
