import { useIsFocused, useNavigation, useRoute, type RouteProp } from '@react-navigation/native';
import { createElement, useEffect, useState, type ReactNode } from 'react';
import { closeCoveredRoute, resetNavigationStack } from '@/navigation/navigationService';
import { placeOf, presentPlace } from '@/navigation/place';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { LoadingDetailItem, LoadingWidgetData, PollingContext } from '@/network/wire/polling';
import { listOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { usePrefetchAndNavigate } from '@/serverPages/pages/fetch/usePrefetchAndNavigate';
import { BindingGuards, useKeepAwake, type PollingPhase } from './bindingGuards';
import { createStatusPolling, type StatusEnvelope } from './createStatusPolling';
import { isDeviceBinding } from './pollingEffects';
import { usePolling } from './usePolling';

interface LoadingWidgetLogic {
  /** Replaces the title of each item. */
  currentTitle?: string;
  items: LoadingDetailItem[];
  /** The last answer to a status call. */
  data?: StatusEnvelope;
  initialPollingContext: PollingContext;
  /** Draws nothing, but has to be mounted on the screen. */
  guards: ReactNode;
}

/** Runs the polling of a waiting screen, and the step that follows it. */
export function useLoadingWidgetLogic(widgetData: LoadingWidgetData): LoadingWidgetLogic {
  const [currentTitle, showTitle] = useState<string>();
  const [data, showAnswer] = useState<StatusEnvelope>();
  const [phase, showPhase] = useState<PollingPhase>('WAITING');
  const route = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  const { key: routeKey, name, params } = route;
  const isPaymentPage = (name as string) === Routes.UPIRoute;
  const navigation = useNavigation();
  // If the user has left this page before it was loaded, they are at another place now.
  const [place] = useState(() => (navigation.isFocused() && presentPlace()) || placeOf(route));
  const { handler: run, actionState } = useActionHandler(place);
  const { triggerPreFetchAndNavigate: prefetch, loading: isPrefetching } =
    usePrefetchAndNavigate(place);
  const [hasEnded, setEnded] = useState(false);
  // The payment page itself fetches the result after the polling, so it has to stay open.
  const onNextStepStarted = (next?: string) =>
    setEnded(!(isPaymentPage && next === Routes.UPIRoute));
  // The polling keeps its first settings, even if the page is fetched again in the meantime.
  const [context] = useState(() => widgetData.pollingContext ?? {});
  const [polling] = useState(() =>
    createStatusPolling(context, {
      screenParams: params?.screenParams,
      place,
      run,
      prefetch,
      showTitle,
      showAnswer,
      showPhase,
      onNextStepStarted,
    }),
  );

  const { interval, threshold, pollingType, fallBackAction } = context;
  const { terminatePolling } = usePolling(
    polling.tick,
    interval,
    threshold,
    polling.endByTimeLimit,
  );
  useEffect(() => polling.begin(terminatePolling), [polling, terminatePolling]);
  // A closed screen stays mounted for a moment. An answer that it gets by then, such as the one
  // that has led to the login page, must not replace the page that opens next.
  useEffect(() => navigation.addListener('beforeRemove', polling.cancel), [navigation, polling]);
  useKeepAwake(pollingType === 'DEVICE_BINDING');

  const { isError, isSuccess, data: followUp } = actionState;
  const hasNoNextStep = isError || (isSuccess && !followUp?.RESPONSE?.actionResponseContext);
  const isStuck = hasNoNextStep && phase === 'REACHED' && isDeviceBinding(context);
  useEffect(() => {
    if (isStuck) {
      // The accounts could not be linked, and there is no page below to return to.
      resetNavigationStack(Routes.ErrorScreen, {
        url: '/errorScreen/retrySimSelection',
        errorScreenType: 'SOMETHING_WENT_WRONG_RETRY_SIM_SELECT',
      });
    }
  }, [isStuck]);

  // If the user came back to a finished screen, it would load for ever or open its result again.
  const isInFront = useIsFocused();
  const isLeftOver = hasEnded && !isPrefetching && !actionState.isLoading && !isInFront;
  useEffect(() => {
    if (isLeftOver) {
      closeCoveredRoute(routeKey);
    }
  }, [isLeftOver, routeKey]);

  return {
    currentTitle,
    items: listOf(widgetData.items),
    data,
    initialPollingContext: context,
    guards:
      isDeviceBinding(context) && fallBackAction
        ? createElement(BindingGuards, { polling, phase, fallBackAction })
        : null,
  };
}
