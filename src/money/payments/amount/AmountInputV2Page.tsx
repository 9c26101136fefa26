import { useIsFocused, useRoute, type RouteProp } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { push } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { FailedTxnResponseContext } from '@/network/wire/payment';
import { clearErrorInCurrentSession } from '@/npci/CLContextSlice';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { textOf } from '@/platform/json';
import { currentState, dispatch } from '@/platform/storeRef';
import type { PageFetch } from '@/serverPages/pages/fetch/usePageFetch';
import { usePageNudge, type HandlePageNudges } from '@/serverPages/pages/nudges/usePageNudge';
import { watchAccess } from '@/session/session';
import { withoutPayment } from '../decline/declineActions';
import { isAskedForInside } from '../IntentPayUtil';
import { amountPageOpened } from '../StartedPaymentSlice';
import { getAmountInputMockedData, withEntered } from './amountPage';
import { AmountPageLayout } from './AmountPageLayout';
import { isPayable } from './payeeByMode';
import { hasLostOrder, paymentOnRoute, type PaymentOnPage } from './payeeOnPage';
import { reportPayment } from './paymentEvents';
import { UPIAmountWidget } from './UPIAmountWidget';
import { useIntentHardwareBack } from './useIntentHardwareBack';
import { useLastTransaction } from './useLastTransaction';
import { useLeaving, type Origin } from './useLeaving';
import { usePayee } from './usePayee';

/** The amount of a payment whose page the app builds itself. */
export function AmountInputV2Page() {
  const { params } = useRoute<RouteProp<{ page: PageRouteParams }>>();
  const { handlePageNudges } = usePageNudge();
  const [before, setVisit] = useState(() => visitWith(params));
  // Asked once for each visit: the payment that was started last may be another one later.
  const visit = before.params === params ? before : visitWith(params, before.payment);
  if (visit !== before) {
    setVisit(visit);
  }
  // The open page may be given another payment, for which nothing of this one counts.
  return <PaymentPage key={visit.payment.key} {...visit} handlePageNudges={handlePageNudges} />;
}

interface Visit {
  params: PageRouteParams;
  payment: PaymentOnPage;
  /** Why the payment was declined, and the ways out of that. */
  decline?: FailedTxnResponseContext;
  hasLostOrder: boolean;
}

function visitWith(params: PageRouteParams, before?: PaymentOnPage): Visit {
  const payment = paymentOnRoute(params, before, currentState()?.StartedPayment.started);
  const isLost = hasLostOrder(payment.context, params.requestParams);
  const decline = params.requestParams?.failedTxnResponseContext as
    | FailedTxnResponseContext
    | undefined;
  return {
    params,
    payment,
    decline: decline && isLost ? withoutPayment(decline) : decline,
    hasLostOrder: isLost,
  };
}

interface PaymentProps extends Visit {
  handlePageNudges: HandlePageNudges;
}

function PaymentPage(props: PaymentProps) {
  const { payment, params, decline, hasLostOrder: isOrderLost, handlePageNudges } = props;
  const { mode, upiRequestId } = payment.context;
  // A mobile number may come as a number.
  const paymentAddress = textOf(payment.context.paymentAddress);
  useTimeTracker(mode);
  const { payee, details, isReady, bank, pageFetch } = usePayee(payment, params);
  const { pageData, slots } = getAmountInputMockedData(
    payee,
    isReady && !isOrderLost,
    mode ?? 'GENERIC',
  );
  const { header, data } = slots[0].widget;
  const lastTransaction = useLastTransaction(payee, mode);
  const [origin] = useState(() => originByMode(mode));
  useIntentHardwareBack(origin === 'OTHER_APP', paymentAddress, params);
  const { leaveAfterSheet } = useLeavingAfterSheet(origin, params);
  useInvalidCode(payment, leaveAfterSheet);
  useNudges(pageFetch, handlePageNudges, leaveAfterSheet);
  useForgottenFailures(params);
  useEffect(() => void dispatch(amountPageOpened(payment.context)), [payment]);

  const leaveWithDecline = useEffectEvent(() => leaveAfterSheet());
  useEffect(() => {
    if (isOrderLost) {
      leaveWithDecline();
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
        widgetData={payment.entered ? withEntered(data, payment.entered) : data}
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

/** A payment that was asked for inside the app comes here declined, from the page that it began on. */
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
 * A sheet that says why this can't be paid takes the page with it when it closes. Whoever leads back
 * here with new parameters wants the page itself.
 */
function useLeavingAfterSheet(
  origin: Origin,
  params: PageRouteParams,
): { leaveAfterSheet: () => void } {
  const sheetWasShown = useRef(false);
  const isInFront = useIsFocused();
  const leaveFor = useLeaving();

  useEffect(() => {
    sheetWasShown.current = false;
  }, [params]);

  const leave = useEffectEvent(() => {
    leaveFor(origin, params.screenParams?.isFullScreen === true);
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

/** Says so when a code or text names nobody who can be paid, unless the user has gone on by then. */
function useInvalidCode({ context, payee }: PaymentOnPage, leaveAfterSheet: () => void): void {
  const isInFront = useIsFocused();
  const isInvalid = !isPayable(payee, context.mode);
  // The page may be all that is open, and stay when it is left.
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

/** Does what the server's page wants done, once the page is in front. */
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

  // Takes back what still waits from the payment before.
  const forgetEarlier = useEffectEvent(() => handlePageNudges());
  useEffect(() => forgetEarlier(), []);
}

/** Accounts that failed for one payment may pay the next one. */
function useForgottenFailures(params: PageRouteParams): void {
  useEffect(() => {
    if (!params.requestParams?.retryPayment) {
      dispatch(clearErrorInCurrentSession());
    }
  }, [params]);
}
