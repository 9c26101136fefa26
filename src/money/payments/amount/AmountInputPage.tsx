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
import { amountPageData, getAmountInputMockedData } from './amountPage';
import { AmountPageLayout } from './AmountPageLayout';
import {
  nextStep,
  paymentOrigin,
  pageToShow,
  paymentBegunBy,
  type BegunPayment,
  type Progress,
} from './amountPageSteps';
import { UPIAmountWidget } from './UPIAmountWidget';
import { useIntentHardwareBack } from './useIntentHardwareBack';
import { useLeaving } from './useLeaving';

interface PaymentProps {
  params: PageRouteParams;
  payment: BegunPayment;
}

/** The amount of a payment whose page the server builds. */
export function AmountInputPage({ route: { params } }: { route: { params: PageRouteParams } }) {
  const begun = paymentBegunBy(params);
  const [current, setCurrent] = useState({ number: 0, payment: begun });
  // Whoever returns to the open page says nothing of its payment, which goes on.
  if (begun && begun !== current.payment) {
    setCurrent({ number: current.number + 1, payment: begun });
  }
  return <PaymentPage key={current.number} params={params} payment={current.payment ?? {}} />;
}

function PaymentPage({ params, payment }: PaymentProps) {
  const { qrScannedData: text, qrType } = payment;
  useIntentHardwareBack(paymentOrigin(payment) === 'OTHER_APP', text);
  const firstCall = useFirstCall(payment);
  const { page, error: pageError, beginWork } = useServerPage(params, firstCall.answer);
  useNextSteps(params, {
    payment,
    pageError,
    firstCall: paymentBegunBy(params) ? firstCall : undefined,
  });

  const [payee] = useState(() => (text ? qrParser(text, qrType) : {}));
  const mode = (params.requestContext?.mode ?? 'GENERIC') as SendMoneyMode;
  const placeholder = getAmountInputMockedData(payee, false, mode);
  return (
    <PageWorkScope begin={beginWork}>
      <AmountPage page={page ?? placeholder} params={params} />
    </PageWorkScope>
  );
}

/** The same page where it isn't a screen of its own. */
export function AmountInputLayout({ page, url }: PageLayoutProps) {
  return <AmountPage page={page} params={{ url }} />;
}

function AmountPage({ page, params }: { page: PageResponse; params: PageRouteParams }) {
  const [slot] = listOf(page.slots);
  const data = slot?.widget?.data as AmountWidgetData | undefined;
  return (
    <PageBoundary page={page} params={params}>
      <AmountPageLayout
        header={slot?.widget?.header?.value}
        pageData={page.pageData?.footer ? page.pageData : amountPageData}
      >
        {data && <UPIAmountWidget widgetData={data} />}
      </AmountPageLayout>
    </PageBoundary>
  );
}

/** Has the server name the amount page of a payment. */
function useFirstCall(payment: BegunPayment): NonNullable<Progress['firstCall']> {
  const { handler, actionState } = useActionHandler();
  const isOnline = useInternetConnectionStatus();

  const begin = useEffectEvent(() => {
    const { initialAction, qrScannedData, source, isIntentPay } = payment;
    if (initialAction) {
      const text = isIntentPay ? { intentPayUrl: qrScannedData } : { qrScannedData };
      void handler(initialAction, { ...text, source, suppressTimeoutError: true });
    }
  });
  useEffect(() => begin(), []);

  const { isUninitialized, isSuccess, error, data } = actionState;
  return {
    // Without a network the action never becomes a call.
    error: isUninitialized && !isOnline ? 'OFFLINE' : error,
    answer: isSuccess ? (data?.RESPONSE ?? nothingSaid) : undefined,
  };
}

const nothingSaid: ActionResponse = {};

function useServerPage(params: PageRouteParams, answer: ActionResponse | undefined): PageFetch {
  const wanted = pageToShow(params, answer);
  const pageFetch = usePageFetch(wanted);
  const { fetch, pageKey } = pageFetch;

  const fetchWanted = useEffectEvent(() => {
    if (wanted) {
      fetch(wanted.url, wanted);
    }
  });
  useEffect(() => fetchWanted(), [pageKey, params]);

  return pageFetch;
}

/** Follows what becomes of the payment, also away from the page. */
function useNextSteps(
  params: PageRouteParams,
  progress: Pick<Progress, 'payment' | 'pageError' | 'firstCall'>,
): void {
  const navigation = useNavigation();
  const isInFront = useIsFocused();
  const { handler } = useActionHandler();
  const leaveFor = useLeaving();
  // Whoever comes back with another page goes on with that.
  const handedOnFrom = useRef<PageRouteParams>(undefined);
  const { payment, pageError, firstCall } = progress;

  const follow = useEffectEvent(async () => {
    const isHandedOn = handedOnFrom.current === params;
    const step = nextStep({ ...progress, isHandedOn, isInFront: navigation.isFocused() });
    if (!step) {
      return;
    }
    handedOnFrom.current = params;
    if (step.type === 'SHOW_ERROR') {
      push(Routes.ErrorScreen, {
        url: 'error/amountInput/somethingWentWrong',
        screenType: ScreenType.BottomSheet,
        errorScreenType: step.errorScreenType,
      });
    } else if (step.type === 'RUN_ACTION') {
      await handler(step.action).catch(() => undefined);
    }
    // Also after an action that has opened no other page.
    if (navigation.isFocused()) {
      leaveFor(paymentOrigin(payment), payment.isFullScreen);
    }
  });
  useEffect(() => void follow(), [isInFront, pageError, firstCall?.error, firstCall?.answer]);
}
