import { useIsFocused } from '@react-navigation/native';
import { createContext, useEffect, useEffectEvent, useState } from 'react';
import { resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { SimCardData } from '@/platform/device/simCards';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';

interface SimBinding {
  bind: (action: Action, sims: SimCardData, slot: number) => void;
  /**
   * Whether a SIM card is being bound. This is still true when the next page has opened, because
   * the screen that closes then can still be tapped.
   */
  isBinding: boolean;
  /**
   * Whether the user has come back from the page that an answer had opened, and can choose again.
   */
  hasComeBack: boolean;
}

/**
 * Shares the binding between a page and the list on it, so that they don't both bind a SIM card.
 */
export const SimBindingContext = createContext<SimBinding | undefined>(undefined);

/**
 * Sends the chosen SIM card to the backend. If this fails, an error page opens, from which the user
 * can come back.
 */
export function useSimBinding(): SimBinding {
  const actionHandler = useActionHandler();
  const runOnce = useSingleTap(actionHandler);
  const { isLoading, isSuccess, isError, data, reset } = actionHandler.actionState;
  const isAccepted = isSuccess && data?.RESPONSE?.actionSuccess === true;
  const isInFront = useIsFocused();
  const [hasLeftPage, setHasLeftPage] = useState(false);
  if (isSuccess && !isInFront && !hasLeftPage) {
    setHasLeftPage(true);
  }

  useEffect(() => {
    // If the session has ended, the login page is already in front, and must stay there.
    if (isError && isInFront) {
      showFailure('/errorScreen/somethingWentWrong');
    }
  }, [isError, isInFront]);

  const takeAnswer = useEffectEvent(() => {
    if (!isInFront) {
      reset();
      return undefined;
    }
    const wait = isAccepted ? NEXT_PAGE_TIMEOUT_MS : 0;
    const timer = setTimeout(() => showFailure('/errorScreen/retrySimSelection'), wait);
    return () => clearTimeout(timer);
  });
  useEffect(() => (isSuccess ? takeAnswer() : undefined), [isSuccess, isInFront]);

  return {
    bind: (action, { SIMSlotInfo }, sim) =>
      runOnce(action, { simInfoList: SIMSlotInfo, sim, mode: 'clear' }),
    isBinding: isLoading || isAccepted || (hasLeftPage && !isInFront),
    hasComeBack: hasLeftPage && isInFront,
  };
}

/**
 * How long the next page may take to open after the answer, in milliseconds. Sending the binding
 * SMS doesn't count, because the answer only gets here after that. Before the next page opens, the
 * app only has to get a challenge from the NPCI library.
 */
const NEXT_PAGE_TIMEOUT_MS = 10_000;

function showFailure(url: string): void {
  resetNavigationStack(Routes.ErrorScreen, {
    url,
    errorScreenType: 'SOMETHING_WENT_WRONG_RETRY_SIM_SELECT',
  });
}
