import { useIsFocused, useRoute, type RouteProp } from '@react-navigation/native';
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { push } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { FailedTxnResponseContext } from '@/network/wire/payment';
import { clearErrorInCurrentSession } from '@/npci/CLContextSlice';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { textOf } from '@/platform/json';
import { dispatch } from '@/platform/storeRef';
import type { PageFetch } from '@/serverPages/pages/fetch/usePageFetch';
import { usePageNudge, type HandlePageNudges } from '@/serverPages/pages/nudges/usePageNudge';
import { watchAccess } from '@/session/session';
import { withoutRetry } from '../decline/declineActions';
import { isAskedForInside } from '../IntentPayUtil';
import { getAmountInputMockedData, withEntered } from './amountPage';
import { AmountPageLayout } from './AmountPageLayout';
import { isPayable } from './payeeByMode';
import { hasLostOrder, paymentOnRoute, type PaymentOnPage } from './payeeOnPage';
import { reportPayment } from './paymentEvents';
import { UPIAmountWidget } from './UPIAmountWidget';
import { useIntentHardwareBack } from './useIntentHardwareBack';
import { useLastTransaction } from './useLastTransaction';
import { usePayee } from './usePayee';
import { useReturnToOrigin, type Origin } from './useReturnToOrigin';

/** Asks for the amount of a payment on a page that the app builds itself. */
export function AmountInputV2Page() {
  const { params } = useRoute<RouteProp<{ page: PageRouteParams }>>();
  const { handlePageNudges } = usePageNudge();
  const visit = useMemo(() => visitWith(params), [params]);
  // If the open page gets another payment, the new key resets everything that belonged to the old
  // one.
  const key = JSON.stringify(visit.payment.context);
  return <PaymentPage key={key} {...visit} handlePageNudges={handlePageNudges} />;
}

interface Visit {
  params: PageRouteParams;
  payment: PaymentOnPage;
  /** Why the payment was declined, and what the user can do about it. */
  decline?: FailedTxnResponseContext;
  hasLostOrder: boolean;
}

function visitWith(params: PageRouteParams): Visit {
  const payment = paymentOnRoute(params);
  const isLost = hasLostOrder(payment.context, params.requestParams);
  const decline = params.requestParams?.failedTxnResponseContext as
    | FailedTxnResponseContext
    | undefined;
  return {
    params,
    payment,
    decline: decline && isLost ? withoutRetry(decline) : decline,
    hasLostOrder: isLost,
  };
}

interface PaymentProps extends Visit {
  handlePageNudges: HandlePageNudges;
}

function PaymentPage(props: PaymentProps) {
  const { payment, params, decline, hasLostOrder: isOrderLost, handlePageNudges } = props;
  const { mode, upiRequestId } = payment.context;
  // The server may send a mobile number as a number.
  const paymentAddress = textOf(payment.context.paymentAddress);
  useTimeTracker(mode);
  const { payee, details, isReady, bank, pageFetch } = usePayee(payment, params);
  const { pageData, slots } = getAmountInputMockedData(
    payee,
    isReady && !isOrderLost,
    mode ?? 'GENERIC',
  );
  const { header, data } = slots[0].widget;
  const widgetData = payment.entered ? withEntered(data, payment.entered) : data;
  const lastTransaction = useLastTransaction(payee, mode);
  const [origin] = useState(() => originByMode(mode));
  useIntentHardwareBack(origin === 'OTHER_APP', paymentAddress, params);
  const { leaveAfterSheet } = useLeavingAfterSheet(origin, params);
  useInvalidCode(payment, leaveAfterSheet);
  useNudges(pageFetch, handlePageNudges, leaveAfterSheet);
  useClearFailedAccounts(params);

  const closeWithDecline = useEffectEvent(() => leaveAfterSheet());
  useEffect(() => {
    if (isOrderLost) {
      closeWithDecline();
    }
  }, [isOrderLost, params]);

  return (
    <AmountPageLayout
      header={header?.value}
      onHeaderPress={lastTransaction?.openHistory}
      belowHeader={lastTransaction?.card}
      pageData={pageData}
    >
      <UPIAmountWidget
        isNewFlow
        widgetData={widgetData}
        mode={mode}
        payeeDetails={details}
        dynamicPayeeDetails={bank}
        paymentAddress={paymentAddress}
        upiRequestId={upiRequestId}
        failedTxnResponseContext={decline}
        focusAmountField={params.requestParams?.focusAmountField === true}
      />
    </AmountPageLayout>
  );
}

/**
 * A declined payment that a web page or the partner's cards have asked for comes here from another
 * amount page, and leads back to that.
 */
function originByMode(mode: string | undefined): Origin {
  if (mode === 'SCAN') {
    return 'SCAN';
  }
  return mode === 'INTENT' && !isAskedForInside() ? 'OTHER_APP' : 'PAGE';
}

function useTimeTracker(mode: string | undefined): void {
  const start = useEffectEvent(() => {
    const tracker = TimeTracker.getInstance();
    tracker.initializeEvent(TrackerEventNames.TRANSACTION, { mode });
    tracker.addCheckpoint(TrackerEventNames.TRANSACTION, 'amt-pg_ld');
  });
  useEffect(() => start(), []);
}

/**
 * When a sheet that says why this can't be paid closes, the page closes too. It stays if it has got
 * new parameters since.
 */
function useLeavingAfterSheet(
  origin: Origin,
  params: PageRouteParams,
): { leaveAfterSheet: () => void } {
  const sheetWasShown = useRef(false);
  const isInFront = useIsFocused();
  const returnTo = useReturnToOrigin();

  useEffect(() => {
    sheetWasShown.current = false;
  }, [params]);

  const leave = useEffectEvent(() => {
    returnTo(origin, params.screenParams?.isFullScreen === true);
  });
  useEffect(() => {
    if (isInFront && sheetWasShown.current) {
      sheetWasShown.current = false;
      leave();
    }
  }, [isInFront]);

  return {
    leaveAfterSheet: () => {
      sheetWasShown.current = true;
      Keyboard.dismiss();
    },
  };
}

/** Shows an error if the payment names no payee, unless the user has left the page by then. */
function useInvalidCode({ context, payee }: PaymentOnPage, leaveAfterSheet: () => void): void {
  const isInFront = useIsFocused();
  const isInvalid = !isPayable(payee, context.mode);
  // If this is the only open page, it stays after the sheet has closed. The sheet must not open
  // again.
  const wasShown = useRef(false);

  const showSheet = useEffectEvent(() => {
    wasShown.current = true;
    reportPayment('CLIENT_QR_PARSING_FAILED', { qr: context.paymentAddress }, ['ALL']);
    leaveAfterSheet();
    push(Routes.ErrorScreen, {
      url: '/txn/amt/errorScreen/invalidQR',
      errorScreenType: 'INVALID_QR',
      screenType: ScreenType.BottomSheet,
    });
  });
  useEffect(() => {
    if (!isInvalid || !isInFront || wasShown.current) {
      return undefined;
    }
    const mayOpenPages = watchAccess();
    const timer = setTimeout(() => mayOpenPages() && showSheet(), 1000);
    return () => clearTimeout(timer);
  }, [isInvalid, isInFront]);
}

/** Runs the nudges of the server's page, such as a sheet, once the page is in front. */
function useNudges(
  { page, isCached }: PageFetch,
  handlePageNudges: HandlePageNudges,
  leaveAfterSheet: () => void,
): void {
  const isInFront = useIsFocused();
  const nudges = isCached ? undefined : page?.pageData?.pageNudges;
  const handled = useRef<typeof nudges>(undefined);

  const handle = useEffectEvent(() => {
    if (!nudges || nudges === handled.current) {
      return;
    }
    handled.current = nudges;
    handlePageNudges(nudges, () => {
      reportPayment('PAGE_FETCH_ERROR', { isPageNudge: true }, ['ALL']);
      TimeTracker.getInstance().sendEvent(TrackerEventNames.TRANSACTION);
      leaveAfterSheet();
    });
  });
  useEffect(() => {
    if (isInFront) {
      handle();
    }
  }, [isInFront, nudges]);

  // Cancels nudges of the previous payment that are still waiting.
  const cancelEarlier = useEffectEvent(() => handlePageNudges());
  useEffect(() => cancelEarlier(), []);
}

/** Lets accounts that failed for one payment pay the next one. */
function useClearFailedAccounts(params: PageRouteParams): void {
  useEffect(() => {
    if (!params.requestParams?.retryPayment) {
      dispatch(clearErrorInCurrentSession());
    }
  }, [params]);
}
