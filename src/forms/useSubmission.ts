import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useActionHandler } from '@/actions/useActionHandler';
import { reportFunctionalEvent } from '@/network/routing/Answer';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { Tracking } from '@/network/wire/tracking';

/**
 * Sends what a user has filled in, one submission at a time: it lasts from the press to the answer.
 * Old copies of `submit` do the same as new ones.
 */
export function useSubmission(report: (tracking?: Tracking) => void = reportFunctionalEvent) {
  const navigation = useContext(NavigationContext);
  const { handler, actionState, isCalling } = useActionHandler();
  const isRunning = useRef(false);
  const [isStarting, setIsStarting] = useState(false);

  function submit(action: Action, params?: ActionRequestParams): void {
    // A second tap may come before the first one is drawn, or while the answer's page slides in.
    if (isRunning.current || isCalling() || navigation?.isFocused() === false) {
      return;
    }
    const setRunning = (isNow: boolean) => {
      isRunning.current = isNow;
      setIsStarting(isNow);
    };
    const end = () => setRunning(false);
    setRunning(true);
    // No time limit: the user may be asked for a PIN. A failure is reported by the handler.
    handler(action, params).then(end, end);
  }

  const answer = actionState.data?.RESPONSE?.actionResponseContext;
  const reportAnswer = useEffectEvent(() => {
    if (answer?.errorMap?.otp || answer?.type === 'LOGIN_V2') {
      report(answer.tracking);
    }
  });
  useEffect(() => reportAnswer(), [answer]);

  return {
    submit,
    isLoading: isStarting || actionState.isLoading,
    serverErrorMap: answer?.errorMap,
    hasLostNetwork: actionState.error?.status === 'FETCH_ERROR',
  };
}
