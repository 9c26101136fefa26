import { push, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { ScreenType } from '@/navigation/ScreenType';
import type { Action } from '@/network/wire/Action';
import { fetchOptimizedPaymentEnabled } from '@/platform/remoteConfig/getters';
import { dispatch } from '@/platform/store/storeRef';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { checkIfUpswingQrString } from '@/scan/intentUri';
import { showEntryLoader } from './entryLoader';
import { isMandate } from './getAppEntryRequestContext';

/** What the amount page runs for a payment that another app asked for. */
const intentAction: Action = {
  type: 'KVUPI__INTENT_PAY',
  params: {},
  tracking: {},
  loginType: 'LOGIN_NOT_REQUIRED',
};

/** Begins the payment that another app asked for. A mandate's page is the server's to name. */
export function resolveIntent(uri: string): void {
  void SplashScreenManager.hideSplashScreen('resolveAppEntry');
  if (isMandate(uri)) {
    showEntryLoader();
    return;
  }
  dispatch(dismissLottieLoader());
  const isInternalIntent = checkIfUpswingQrString(uri);
  if (!isInternalIntent && fetchOptimizedPaymentEnabled()) {
    resetNavigationStack(Routes.AmountInputV2, {
      url: '/txn/amt/v3',
      requestContext: { mode: 'INTENT', type: 'KVUPI__SEND_MONEY', paymentAddress: uri },
      screenType: ScreenType.AmountInputV2,
    });
    return;
  }
  // The partner's cards stay open below, for the payment to return to.
  const open = isInternalIntent ? push : resetNavigationStack;
  open(Routes.AmountInput, {
    url: '/txn/amt',
    screenParams: {
      initialAction: intentAction,
      qrScannedData: uri,
      isIntentPay: true,
      isInternalIntent,
    },
  });
}
