import { useIsFocused, useNavigation, useRoute } from '@react-navigation/native';
import { createElement, useEffect, useState, type ReactNode } from 'react';
import { closeCoveredRoute, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { LoadingDetailItem, LoadingWidgetData, PollingContext } from '@/network/wire/polling';
import { listOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { usePrefetchAndNavigate } from '@/serverPages/pages/fetch/usePrefetchAndNavigate';
import { BindingGuards, useKeepAwake, type PollingPhase } from './bindingGuards';
import { createStatusPolling, type StatusEnvelope } from './createStatusPolling';
import { isDeviceBinding } from './pollingEffects';
import { usePolling } from './usePolling';

interface LoadingWidgetLogic {
  /** Stands in for the title of each item. */
  currentTitle?: string;
  items: LoadingDetailItem[];
  /** The last answer. */
  data?: StatusEnvelope;
  initialPollingContext: PollingContext;
  /** Belongs on the screen, although it draws nothing. */
  guards: ReactNode;
}

/** Waits with the screen until the server has finished, and goes on from there. */
export function useLoadingWidgetLogic(widgetData: LoadingWidgetData): LoadingWidgetLogic {
  const [currentTitle, showTitle] = useState<string>();
  const [data, showAnswer] = useState<StatusEnvelope>();
  const [phase, showPhase] = useState<PollingPhase>('WAITING');
  const { handler: run, actionState } = useActionHandler();
  const { triggerPreFetchAndNavigate: prefetch, loading: isPrefetching } = usePrefetchAndNavigate();
  const { key: routeKey, name: routeName } = useRoute();
  const [hasEnded, setEnded] = useState(false);
  // The payment page that has waited fetches the result itself, and has to stay for that.
  const endWait = (route?: string) =>
    setEnded(!(routeName === Routes.UPIRoute && route === routeName));
  // A wait goes on as it has begun, whatever the page brings meanwhile.
  const [context] = useState(() => widgetData.pollingContext ?? {});
  const [wait] = useState(() =>
    createStatusPolling(context, { run, prefetch, showTitle, showAnswer, showPhase, endWait }),
  );

  const { interval, threshold, pollingType, fallBackAction } = context;
  const { terminatePolling } = usePolling(wait.tick, interval, threshold, wait.endByTimeLimit);
  useEffect(() => wait.begin(terminatePolling), [wait, terminatePolling]);
  const navigation = useNavigation();
  // A screen that is closed is still drawn for a moment. What it hears by then, such as the refusal
  // that has led to the login page, must not open a page in place of the next one.
  useEffect(() => navigation.addListener('beforeRemove', wait.cancel), [navigation, wait]);
  useKeepAwake(pollingType === 'DEVICE_BINDING');

  const { isError, isSuccess, data: followUp } = actionState;
  const leadsNowhere = isError || (isSuccess && !followUp?.RESPONSE?.actionResponseContext);
  const isStuck = leadsNowhere && phase === 'REACHED' && isDeviceBinding(context);
  useEffect(() => {
    if (isStuck) {
      // The accounts could not be linked, and nothing lies below this screen.
      resetNavigationStack(Routes.ErrorScreen, {
        url: '/errorScreen/retrySimSelection',
        errorScreenType: 'SOMETHING_WENT_WRONG_RETRY_SIM_SELECT',
      });
    }
  }, [isStuck]);

  // Going back to a wait that is over would show it for ever, or open its result once more.
  const isInFront = useIsFocused();
  const isUseless = hasEnded && !isPrefetching && !actionState.isLoading && !isInFront;
  useEffect(() => {
    if (isUseless) {
      closeCoveredRoute(routeKey);
    }
  }, [isUseless, routeKey]);

  return {
    currentTitle,
    items: listOf(widgetData.items),
    data,
    initialPollingContext: context,
    guards:
      isDeviceBinding(context) && fallBackAction
        ? createElement(BindingGuards, { wait, phase, fallBackAction })
        : null,
  };
}
