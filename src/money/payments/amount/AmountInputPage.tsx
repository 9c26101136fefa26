/*
 * Shows the amount page of a payment, first with placeholder data and then with the page from the
 * server. The first action of the payment yields an answer, the answer and the route's parameters
 * decide which page to fetch, and an error or a further action in turn decides the next step.
 * These stages are hooks of one component, which is mounted anew for another payment so that
 * nothing of the earlier one remains in its state. The layout variant draws a given page without
 * any of these stages.
 */
import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { qrParser } from '@/money/scan/qrParser';
import { push } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import type { ActionResponse } from '@/network/wire/answer';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { SendMoneyMode } from '@/network/wire/payment';
import type { AmountWidgetData } from '@/network/wire/widget';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { listOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { PageWorkScope } from '@/serverPages/pages/fetch/pageWork';
import { usePageFetch, type PageFetch } from '@/serverPages/pages/fetch/usePageFetch';
import { PageBoundary } from '@/serverPages/pages/list/MultiWidgetPage';
import type { PageLayoutProps } from '@/serverPages/pages/pageLayouts';
import { startedIn } from '../startedPayment';
import { amountPageData, getAmountInputMockedData, withEntered } from './amountPage';
import { AmountPageLayout } from './AmountPageLayout';
import {
  nextStep,
  paymentOrigin,
  pageToShow,
  newPaymentIn,
  type NewPayment,
  type Progress,
} from './amountPageSteps';
import { UPIAmountWidget } from './UPIAmountWidget';
import { useIntentHardwareBack } from './useIntentHardwareBack';
import { useReturnToOrigin } from './useReturnToOrigin';

interface PaymentProps {
  params: PageRouteParams;
  payment: NewPayment;
}

/** Asks for the amount of a payment on a page that the server describes. */
export function AmountInputPage({ route: { params } }: { route: { params: PageRouteParams } }) {
  // The payment is compared by identity below. For unchanged parameters this must return the same
  // object, or each render would set the state again.
  const newPayment = newPaymentIn(params);
  const [current, setCurrent] = useState({ number: 0, payment: newPayment });
  // A return to the open page doesn't name the payment again, so the current one goes on.
  if (newPayment && newPayment !== current.payment) {
    // Setting state while rendering makes React start over before it draws the children. The
    // number is the key of the page below, so going from 0 to 1 discards the old page with its
    // first call, payee and refs.
    setCurrent({ number: current.number + 1, payment: newPayment });
  }
  return <PaymentPage key={current.number} params={params} payment={current.payment ?? {}} />;
}

function PaymentPage({ params, payment }: PaymentProps) {
  const { qrScannedData: text, qrType } = payment;
  useIntentHardwareBack(paymentOrigin(payment) === 'OTHER_APP', text);
  const firstCall = useFirstCall(payment);
  const { page, error: pageError, beginWork } = useServerPage(params, firstCall.answer);
  // If the route now names no payment, as on a return to the open page, the old result of the
  // first call is left out and can't set off a step again.
  useNextSteps(params, payment, {
    pageError,
    firstCall: newPaymentIn(params) ? firstCall : undefined,
  });

  // The code is parsed once per mount, which is enough because another payment mounts the
  // component again.
  const [payee] = useState(() => (text ? qrParser(text, qrType) : {}));
  const mode = (params.requestContext?.mode ?? 'GENERIC') as SendMoneyMode;
  const placeholder = getAmountInputMockedData(payee, false, mode);
  return (
    <PageWorkScope begin={beginWork}>
      <AmountPage page={page ?? placeholder} params={params} />
    </PageWorkScope>
  );
}

/** The same page as a layout, for places where it isn't a screen of its own. */
export function AmountInputLayout({ page, url }: PageLayoutProps) {
  return <AmountPage page={page} params={{ url }} />;
}

function AmountPage({ page, params }: { page: PageResponse; params: PageRouteParams }) {
  // Just the first slot is drawn. An empty list gives no slot, and the page then shows its layout
  // without the amount widget.
  const [slot] = listOf(page.slots);
  const data = slot?.widget?.data as AmountWidgetData | undefined;
  const started = startedIn(params);
  return (
    <PageBoundary page={page} params={params}>
      <AmountPageLayout
        header={slot?.widget?.header?.value}
        pageData={page.pageData?.footer ? page.pageData : amountPageData}
      >
        {data && <UPIAmountWidget widgetData={started ? withEntered(data, started) : data} />}
      </AmountPageLayout>
    </PageBoundary>
  );
}

/** Asks the server for the address of the payment's amount page. */
function useFirstCall(payment: NewPayment): NonNullable<Progress['firstCall']> {
  const { handler, actionState } = useActionHandler();
  const isOnline = useInternetConnectionStatus();

  // The scanned text travels as "intentPayUrl" if the payment came as an intent, and as
  // "qrScannedData" otherwise. Without a first action there is no call, and the answer stays
  // undefined.
  const begin = useEffectEvent(() => {
    const { initialAction, qrScannedData, source, isIntentPay } = payment;
    if (initialAction) {
      const text = isIntentPay ? { intentPayUrl: qrScannedData } : { qrScannedData };
      void handler(initialAction, { ...text, source, suppressTimeoutError: true });
    }
  });
  // Runs once per mount. A second payment gets its own call only because its new key mounts the
  // page again.
  useEffect(() => begin(), []);

  const { isUninitialized, isSuccess, error, data } = actionState;
  return {
    // The action makes no call while the phone is offline.
    error: isUninitialized && !isOnline ? 'OFFLINE' : error,
    answer: isSuccess ? (data?.RESPONSE ?? emptyAnswer) : undefined,
  };
}

/**
 * One shared object keeps its identity between renders. A new object each time would count as a
 * new answer and run the effect for the next step again.
 */
const emptyAnswer: ActionResponse = {};

function useServerPage(params: PageRouteParams, answer: ActionResponse | undefined): PageFetch {
  const wanted = pageToShow(params, answer);
  const pageFetch = usePageFetch(wanted);
  const { fetch, pageKey } = pageFetch;

  const fetchWanted = useEffectEvent(() => {
    if (wanted) {
      fetch(wanted.url, wanted);
    }
  });
  // The parameters are listed beside the key, so that a return with new parameters fetches again
  // even if the key is the same.
  useEffect(() => fetchWanted(), [pageKey, params]);

  return pageFetch;
}

/** Takes the next step after an answer or a failure, and when the user returns to the page. */
function useNextSteps(
  params: PageRouteParams,
  payment: NewPayment,
  progress: Pick<Progress, 'pageError' | 'firstCall'>,
): void {
  const navigation = useNavigation();
  const isInFront = useIsFocused();
  const { handler } = useActionHandler();
  const returnTo = useReturnToOrigin();
  // The route's parameters when an error sheet or another action took over. New parameters mean
  // that the page has something to show again.
  const passedOnFrom = useRef<PageRouteParams>(undefined);
  const { pageError, firstCall } = progress;

  const follow = useEffectEvent(async () => {
    const isPassedOn = passedOnFrom.current === params;
    // Focus is asked for at this moment, because the value from the last render may be out of
    // date.
    const step = nextStep({ ...progress, isPassedOn, isInFront: navigation.isFocused() });
    if (!step) {
      return;
    }
    // Noted before the action is awaited, so that a run of the effect in the meantime already
    // finds these parameters passed on.
    passedOnFrom.current = params;
    if (step.type === 'SHOW_ERROR') {
      push(Routes.ErrorScreen, {
        url: 'error/amountInput/somethingWentWrong',
        screenType: ScreenType.BottomSheet,
        errorScreenType: step.errorScreenType,
      });
    } else if (step.type === 'RUN_ACTION') {
      // A failed action is swallowed here, so that the code below still runs and can lead the user
      // back.
      await handler(step.action).catch(() => undefined);
    }
    // This also happens after an action that has opened no other page.
    if (navigation.isFocused()) {
      // Focus is checked again, since the sheet or the action may have put another page in front
      // by now. In that case the user stays there.
      returnTo(paymentOrigin(payment), payment.isFullScreen);
    }
  });
  // Focus is one of the triggers: when a sheet above closes, this runs again with the parameters
  // marked as passed on.
  useEffect(() => void follow(), [isInFront, pageError, firstCall?.error, firstCall?.answer]);
}
