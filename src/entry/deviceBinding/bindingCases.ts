import { hasNativeCall, nativeModule } from '@/native/nativeModule';
import { push, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { limitWait } from '@/platform/async';
import { dispatch } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import { setPageTimeoutOrErrorState } from '@/platform/ui/UiContextSlice';
import type { ActionCase } from '@/serverPages/actions/ActionInvocation';
import type { ErrorScreenType } from '@/serverPages/actions/errorScreens/errorCatalogue';
import { ErrorScreenNavigationAction } from '@/serverPages/actions/errorScreens/errorScreenActions';
import { defaultActionHandler } from '@/serverPages/actions/serverCalls';
import { authenticateUser } from '@/session/AuthSlice';

/** Tells the backend which SIM card has to prove the user's phone number. */
const bindSim: ActionCase = async (run) => {
  // A build without this module can't check the mobile data. Its users can still bind the phone.
  const canCheck = isIOS && hasNativeCall('NetworkModule', 'isCellularDataConnected');
  const obstacle = canCheck ? await findObstacle() : undefined;
  if (obstacle) {
    resetNavigationStack(Routes.ErrorScreen, { url: '/errorScreen', errorScreenType: obstacle });
    return;
  }
  await defaultActionHandler(run);
  dispatch(authenticateUser());
};

async function findObstacle(): Promise<ErrorScreenType | undefined> {
  try {
    const hasMobileData = await limitWait(nativeModule('NetworkModule').isCellularDataConnected());
    return hasMobileData ? undefined : 'MOBILE_DATA_NOT_PRESENT';
  } catch {
    // The button of the error screen opens the page that is stored here.
    const { url = '' } = ErrorScreenNavigationAction;
    dispatch(setPageTimeoutOrErrorState({ url, route: Routes.SIMSelection }));
    return 'SOMETHING_WENT_WRONG';
  }
}

export const bindingCases = {
  KVUPI__SIM_BINDING: bindSim,

  ROUTE_SIM_SELECT: ({ action: { url }, options }: Parameters<ActionCase>[0]) =>
    push(Routes.SIMSelection, { url: url || '/simSelection', requestParams: options }),
};
