/*
 * Fetches the SIM page, reads the phone's SIM cards and passes both to decideSimPage, whose step
 * and loader control everything else. The page then shows the list, binds the only SIM card, opens
 * an error screen or waits. Steps, error screens and the loader depend on the page being in front,
 * so that it doesn't disturb pages above it. A choice that has been offered once is never replaced
 * by an automatic binding.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getRefreshType } from '@/navigation/getRefreshType';
import { resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { SimSelectionData } from '@/network/wire/widget';
import { reportEvent } from '@/platform/analytics/EventManager';
import { WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId, now } from '@/platform/chance';
import { dispatch } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import {
  dismissLottieLoader,
  setPageTimeoutOrErrorState,
  triggerLottieLoader,
  type LottieLoaderSource,
} from '@/platform/ui/UiContextSlice';
import type { ErrorScreenType } from '@/serverPages/actions/errorScreens/errorCatalogue';
import { usePageFetch } from '@/serverPages/pages/fetch/usePageFetch';
import { WrappedMultiWidgetPage } from '@/serverPages/pages/list/MultiWidgetPage';
import { reportPageLoad } from '@/serverPages/pages/root/usePageEvents';
import { countSims, decideSimPage, slotOfOnlySim } from './simChoice';
import { SimBindingContext, useSimBinding } from './useSimBinding';
import { useSimCards } from './useSimCards';

/** Binds the phone to a SIM card. If there is only one, the page can bind it without asking. */
export function SIMSelectionPage({ route: { params } }: { route: { params: PageRouteParams } }) {
  const page = useSimPage(params);
  // Only the second slot is read. Until the page has arrived, or if the slot has no widget, this
  // is undefined.
  const data = page?.slots?.[1]?.widget?.data as SimSelectionData | undefined;
  const sims = useSimCards();
  const binding = useSimBinding();
  const [hasOfferedChoice, setHasOfferedChoice] = useState(false);
  const { step, loader } = decideSimPage({
    sims,
    hasPage: Boolean(page),
    data,
    isIOS,
    mustAsk: binding.hasComeBack || hasOfferedChoice,
  });
  // Setting the state while rendering makes React render again before the effects run. The check
  // for the old value ends this after one repetition.
  if (step === 'CHOOSE' && !hasOfferedChoice) {
    setHasOfferedChoice(true);
  }
  const isInFront = useIsFocused();
  // The effect runs again when the page returns to the front or the SIM cards change. This ref
  // keeps it from binding a second time, even before a new render shows that a binding is in
  // progress.
  const hasSubmitted = useRef(false);

  // Reads the latest step and binding, although changes to these alone don't run the effect.
  const takeStep = useEffectEvent(() => {
    if (!sims || !data) {
      return;
    }
    if (countSims(sims) > 0) {
      reportClick('isSimExist', { cv: 'true' });
    }
    const action = data.submitButton?.action;
    if (step === 'NO_SIM') {
      reportClick('isSimExist', { cv: 'false' });
      showError('/error/noSim', 'NO_SIM');
    } else if (step === 'BIND' && action && !binding.isBinding && !hasSubmitted.current) {
      hasSubmitted.current = true;
      reportClick('ContinueClicked');
      // The slot is 1 if the only SIM card is in the second slot, and otherwise 0.
      binding.bind(action, sims, slotOfOnlySim(sims));
    }
  });
  useEffect(() => {
    if (isInFront) {
      takeStep();
    }
  }, [isInFront, sims, data]);

  // Behind another page the loader is undefined, which removes it, so that it can't cover the page
  // in front.
  useFullScreenLoader(isInFront ? loader : undefined);

  // The widget gets this page's binding through the context, so both know about the same binding
  // in progress. For the other steps, nothing is rendered below the loader.
  return step === 'CHOOSE' ? (
    <SimBindingContext value={binding}>
      <WrappedMultiWidgetPage pageData={page} scrollEnabled />
    </SimBindingContext>
  ) : null;
}

/**
 * Fetches the page from the server. If that fails, an error screen replaces it as soon as it is in
 * front, because that also closes all pages above it.
 */
function useSimPage(params: PageRouteParams): PageResponse | undefined {
  const isInFront = useIsFocused();
  const { url, requestContext, requestParams } = params;
  const options = {
    requestContext,
    requestParams,
    refreshType: getRefreshType(params.refreshPage),
  };
  const { page, error, fetch } = usePageFetch({ url, ...options });
  // React calls the function only for the first render, so the time stays the same for the later
  // report.
  const [openedAt] = useState(now);

  const start = useEffectEvent(() => fetch(url, options));
  // Only a new address fetches the page again, although the options are a new object in each
  // render.
  useEffect(() => start(), [url]);

  const report = useEffectEvent(() => {
    const tracking = page?.pageData?.trackingContext?.tracking;
    // A page without widget data in its second slot isn't reported as loaded.
    if (tracking && page.slots?.[1]?.widget?.data) {
      reportPageLoad(tracking, { url, openedAt });
    }
  });
  useEffect(() => report(), [page]);

  // Stores the address and parameters of this page before the error screen opens, so that its
  // button can open the page again. Without internet, or with intentCloseData, nothing is stored.
  const leave = useEffectEvent((reason: ErrorScreenType) => {
    if (reason !== 'NO_INTERNET' && !params.intentCloseData) {
      const { refreshPage, screenType } = params;
      dispatch(
        setPageTimeoutOrErrorState({
          url,
          requestContext,
          requestParams,
          refreshPage,
          screenType,
          exponentialBackoffFactor: 0,
          route: Routes.SIMSelection,
        }),
      );
    }
    showError('/errorScreen/somethingWentWrong', reason);
  });
  // An error that arrives behind another page is kept, and this effect runs again when the page
  // comes to the front.
  useEffect(() => {
    if (error && isInFront) {
      leave(error);
    }
  }, [error, isInFront]);

  return page;
}

/** Covers the page with this loader, which disappears when the user leaves the page in any way. */
function useFullScreenLoader(source: LottieLoaderSource | undefined): void {
  useEffect(() => {
    if (!source) {
      return undefined;
    }
    dispatch(triggerLottieLoader({ source }));
    // React runs this when the source changes as well as on unmount, so the old loader is
    // dismissed before a new one starts.
    return () => void dispatch(dismissLottieLoader());
  }, [source]);
}

function showError(url: string, errorScreenType: ErrorScreenType): void {
  resetNavigationStack(Routes.ErrorScreen, { url, errorScreenType });
}

/**
 * The event name comes from the click: "isSimExist" becomes "isSimExist_wd_it". "ContinueClicked"
 * is also reported when the page binds the only SIM card without a press.
 */
function reportClick(ck: 'isSimExist' | 'ContinueClicked', more?: { cv: string }): void {
  const en = `${ck}_wd_it`;
  const wn = WIDGET_NAME.DEV_WIDGET;
  reportEvent('ACTION_CLICKED', en, ['Vurorov', 'Relic'], {
    en,
    iid: `${wn}-${newId()}`,
    wn,
    ck,
    ...more,
  });
}
