import { useRef } from 'react';
import type { SnackbarData } from '@/designsystem/feedback/Snackbar';
import { push } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { SendMoneyMode } from '@/network/wire/payment';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { currentState, dispatch } from '@/platform/storeRef';
import { getQrType, type QRScanSource } from '@/platform/text/paymentTexts';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';

interface ScanHost {
  /**
   * The page's action for scanned codes. It decides which amount page opens, and its parameters.
   */
  successAction?: Action;
  /** Whether the page's own camera is open. If not, codes count as scanned full-screen. */
  isCameraOpen: boolean;
  closeCamera: () => void;
}

/** Opens the page to which a scanned code leads. */
export function useScanRouting({ successAction, isCameraOpen, closeCamera }: ScanHost): {
  routeScannedQr: (text: string, source: QRScanSource) => void;
} {
  const { handler, isCalling } = useActionHandler();
  const askedFor = useRef<string>(undefined);

  return {
    routeScannedQr: (text, source) => {
      const isOnline = currentState()?.Device.activeInternetConnection ?? false;
      const scan = { text, source, isFullScreen: !isCameraOpen };
      const next = nextStepAfterScan(scan, successAction, isOnline);
      closeCamera();
      if (next === 'OFFLINE') {
        dispatch(triggerSnack(offlineNotice));
      } else if (next === 'ASK_BACKEND') {
        // While the backend answers slowly, the camera may open again and see the same code.
        if (!isCalling() || text !== askedFor.current) {
          askedFor.current = text;
          void handler(scanAction, { qrScannedData: text, source });
        }
      } else {
        if (next.route === Routes.AmountInputV2) {
          TimeTracker.getInstance().initializeEvent(TrackerEventNames.TRANSACTION, { mode });
        }
        push(next.route, next.params);
      }
    },
  };
}

interface Scan {
  text: string;
  source: QRScanSource;
  /** The code was scanned full-screen. If the payment fails, home then opens that scanner again. */
  isFullScreen: boolean;
}

type NextStep = 'OFFLINE' | 'ASK_BACKEND' | { route: Routes; params: PageRouteParams };

/** A payment opens its amount page at once. For any other code, the backend names the page. */
export function nextStepAfterScan(
  { text, source, isFullScreen }: Scan,
  successAction: Action | undefined,
  isOnline: boolean,
): NextStep {
  const isV2 = successAction?.screenType === ScreenType.AmountInputV2;
  // Only this amount page can open without a network.
  if (!isOnline && !isV2) {
    return 'OFFLINE';
  }
  const qrType = getQrType(text);
  if (!qrType || qrType === 'MANDATE') {
    return 'ASK_BACKEND';
  }
  if (!isV2) {
    return {
      route: Routes.AmountInput,
      params: {
        url: '/txn/amt',
        screenType: ScreenType.AmountInput,
        screenParams: {
          initialAction: scanAction,
          qrScannedData: text,
          source,
          qrType,
          isFullScreen,
        },
      },
    };
  }
  return {
    route: Routes.AmountInputV2,
    params: {
      url: successAction.url || '/txn/amt/v3',
      screenType: ScreenType.AmountInputV2,
      requestContext: {
        ...successAction.params,
        mode,
        type: 'KVUPI__SEND_MONEY',
        paymentAddress: text,
        source,
      },
      screenParams: { source, isFullScreen },
    },
  };
}

const offlineNotice: SnackbarData = {
  message: 'No internet connection!',
  duration: 3000,
  snackbarType: 'INFO',
};

/** Tells the backend that the payee comes from a scanned code. */
const mode: SendMoneyMode = 'SCAN';

const scanAction: Action = {
  type: 'KVUPI__QR_SCAN_AND_PAY',
  params: {},
  tracking: {},
  loginType: 'LOGIN_NOT_REQUIRED',
};
