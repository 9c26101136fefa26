import { checkIfUpswingQrString } from '@/money/scan/upiUri';
import { push, resetNavigationStack } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import { fetchOptimizedPaymentEnabled } from '@/platform/remoteConfig/getters';
import { currentState, dispatch } from '@/platform/storeRef';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import {
  LottieLoaderSource,
  dismissLottieLoader,
  triggerLottieLoader,
} from '@/platform/ui/UiContextSlice';
import type { AppEntryMeta } from '@/session/AuthSlice';
import { isMandate } from './entry';

/** Begins what an entry with an address asks for: a payment at once, all else after the server. */
export function handleResolveAppEntry(
  { requestContext }: AppEntryMeta,
  isUPIActive: boolean,
): void {
  if (isUPIActive && requestContext?.appEntryRequestType === 'INTENT_PAY') {
    resolveIntent(requestContext.entryRequestURL ?? '');
  } else {
    showEntryLoader();
  }
}

/** What the amount page runs for a payment that another app asked for. */
const intentAction: Action = {
  type: 'KVUPI__INTENT_PAY',
  params: {},
  tracking: {},
  loginType: 'LOGIN_NOT_REQUIRED',
};

/** Begins the payment that another app asks for. A mandate's page is the server's to name. */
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

/** Covers the app until the server has said where the entry leads, or has failed to. */
function showEntryLoader(): void {
  // The user can give the app PIN meanwhile.
  if (currentState()?.Auth.authenticationState === 'ROUTED_TO_MPIN') {
    return;
  }
  dispatch(
    triggerLottieLoader({
      source: LottieLoaderSource.PAGE_LOADER,
      displayBottomTab: false,
      isEntryLoader: true,
    }),
  );
}
