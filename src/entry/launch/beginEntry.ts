import { IntentPayUtil } from '@/money/payments/IntentPayUtil';
import { checkIfUpswingQrString, isMandate } from '@/money/scan/upiUri';
import { setRootBackContext } from '@/navigation/backKey';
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
import { presentOutsideRequest } from '@/session/outsideRequest';

/**
 * Begins what the app was opened for. A payment begins at once, unless a page already waits for it.
 * For any other address, the server has to say which page opens, and a loader covers the app until
 * then.
 */
export function handleResolveAppEntry(
  { requestContext }: AppEntryMeta,
  isUPIActive: boolean,
): void {
  const { appEntryRequestType, entryRequestURL = '' } = requestContext ?? {};
  const isIntent = appEntryRequestType === 'INTENT_PAY';
  if (isUPIActive && isIntent && IntentPayUtil.getInstance().returnToPayment(entryRequestURL)) {
    // Nobody can cancel this payment any more.
    setRootBackContext('RegularAppFlow');
    dispatch(dismissLottieLoader());
    return;
  }
  // The partner's cards ask inside this app.
  if (!checkIfUpswingQrString(entryRequestURL)) {
    IntentPayUtil.getInstance().hearEntry(isIntent ? entryRequestURL : undefined);
  }
  if (isUPIActive && isIntent) {
    resolveIntent(entryRequestURL);
  } else {
    showEntryLoader();
  }
}

/** The action that the amount page runs for a payment that another app has requested. */
const intentAction: Action = {
  type: 'KVUPI__INTENT_PAY',
  params: {},
  tracking: {},
  loginType: 'LOGIN_NOT_REQUIRED',
};

/**
 * Opens the amount page for a payment that another app has requested. The page for a mandate is
 * only known to the server, so a loader shows until the server has answered.
 */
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
      screenParams: { outsideRequest: presentOutsideRequest() },
    });
    return;
  }
  // A payment for the partner's cards is requested inside this app. The pages that are open stay
  // below it, so that the user can go back to them.
  const open = isInternalIntent ? push : resetNavigationStack;
  open(Routes.AmountInput, {
    url: '/txn/amt',
    screenParams: {
      initialAction: intentAction,
      qrScannedData: uri,
      isIntentPay: true,
      isInternalIntent,
      outsideRequest: presentOutsideRequest(),
    },
  });
}

/**
 * Covers the app until the server has said which page the entry leads to, or the call has failed.
 */
function showEntryLoader(): void {
  // The loader would cover the page on which the user can enter the app PIN in the meantime.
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
