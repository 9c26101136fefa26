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
  /** Until the user has left for what the answer opened: a screen on its way out can be tapped. */
  isBinding: boolean;
  /** The user has come back from what an answer opened, and chooses anew. */
  isBack: boolean;
}

/** What a page shares with the list on it, so that they don't both bind. */
export const SimBindingContext = createContext<SimBinding | undefined>(undefined);

/** Sends the chosen SIM card to the backend. What goes wrong ends on a page that leads back here. */
export function useSimBinding(): SimBinding {
  const actionHandler = useActionHandler();
  const runOnce = useSingleTap(actionHandler);
  const { isLoading, isSuccess, isError, data, reset } = actionHandler.actionState;
  const isAccepted = isSuccess && data?.RESPONSE?.actionSuccess === true;
  const isInFront = useIsFocused();
  const [hasLedOn, setHasLedOn] = useState(false);
  if (isSuccess && !isInFront && !hasLedOn) {
    setHasLedOn(true);
  }

  useEffect(() => {
    // A session that has ended leads to the login page.
    if (isError && isInFront) {
      showFailure('/errorScreen/somethingWentWrong');
    }
  }, [isError, isInFront]);

  const takeAnswer = useEffectEvent(() => {
    if (!isInFront) {
      reset();
      return undefined;
    }
    const wait = isAccepted ? LEADS_ON_WITHIN : 0;
    const timer = setTimeout(() => showFailure('/errorScreen/retrySimSelection'), wait);
    return () => clearTimeout(timer);
  });
  useEffect(() => (isSuccess ? takeAnswer() : undefined), [isSuccess, isInFront]);

  return {
    bind: (action, { SIMSlotInfo }, sim) =>
      runOnce(action, { simInfoList: SIMSlotInfo, sim, mode: 'clear' }),
    isBinding: isLoading || isAccepted || (hasLedOn && !isInFront),
    isBack: hasLedOn && isInFront,
  };
}

/**
 * Milliseconds. The answer comes here when the binding message has been sent, however long that
 * took: only the NPCI library is asked for a challenge before the next page opens.
 */
const LEADS_ON_WITHIN = 10_000;

function showFailure(url: string): void {
  resetNavigationStack(Routes.ErrorScreen, {
    url,
    errorScreenType: 'SOMETHING_WENT_WRONG_RETRY_SIM_SELECT',
  });
}
