import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { useActionHandler } from '@/actions/useActionHandler';
import { useSingleTap } from '@/actions/useTapAction';
import { resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { SimCardData } from '@/platform/device/simCards';

interface SimBinding {
  bind: (action: Action, sims: SimCardData, slot: number) => void;
  /** Until the answer has led on: after the call the phone still sends its message. */
  isBinding: boolean;
}

/** Sends the chosen SIM card to the backend. What goes wrong ends on a page that leads back here. */
export function useSimBinding(): SimBinding {
  const actionHandler = useActionHandler();
  const runOnce = useSingleTap(actionHandler);
  const { isLoading, isSuccess, isError, data } = actionHandler.actionState;
  const isAccepted = isSuccess && data?.RESPONSE?.actionSuccess === true;
  const isRefused = isSuccess && !isAccepted;
  const isInFront = useIsFocused();

  useEffect(() => {
    if (isError) {
      showFailure('/errorScreen/somethingWentWrong');
    } else if (isRefused) {
      showFailure('/errorScreen/retrySimSelection');
    }
  }, [isError, isRefused]);

  useEffect(() => {
    if (!isAccepted || !isInFront) {
      return undefined;
    }
    const timer = setTimeout(() => showFailure('/errorScreen/retrySimSelection'), LEADS_ON_WITHIN);
    return () => clearTimeout(timer);
  }, [isAccepted, isInFront]);

  return {
    bind: (action, { SIMSlotInfo }, sim) =>
      runOnce(action, { simInfoList: SIMSlotInfo, sim, mode: 'clear' }),
    isBinding: isLoading || isAccepted,
  };
}

/** Milliseconds; nothing more comes from an answer that has led nowhere by then. */
const LEADS_ON_WITHIN = 10_000;

function showFailure(url: string): void {
  resetNavigationStack(Routes.ErrorScreen, {
    url,
    errorScreenType: 'SOMETHING_WENT_WRONG_RETRY_SIM_SELECT',
  });
}
