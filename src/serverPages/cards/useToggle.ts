import { useEffect, useReducer, useState } from 'react';
import type { ToggleCard } from '@/network/wire/card';
import { limitWait } from '@/platform/async';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';

/** The positions of a switch. It shows `chosen` if that is set, then `sent`, then `confirmed`. */
export interface ToggleState {
  /** The position that the server has sent or accepted. */
  confirmed: boolean;
  /** The position that the running call asks for. */
  sent?: boolean;
  /** The position that the user has chosen. It is set until the action starts its call. */
  chosen?: boolean;
}

export type ToggleEvent =
  | { type: 'FLIPPED' }
  | { type: 'CALL_BEGAN' }
  /** The action may have ended without a call, for example because there was no network or PIN. */
  | { type: 'ACTION_ENDED' }
  | { type: 'CALL_ENDED'; isRefused: boolean }
  | { type: 'RECORD_CAME'; isOn: boolean };

export const isToggleOn = ({ confirmed, sent, chosen }: ToggleState) => chosen ?? sent ?? confirmed;

export function toggleReducer(state: ToggleState, event: ToggleEvent): ToggleState {
  const { confirmed, sent, chosen } = state;
  switch (event.type) {
    case 'FLIPPED':
      return { ...state, chosen: !isToggleOn(state) };
    case 'CALL_BEGAN':
      // On a slow phone, the call may start after ACTION_ENDED has already moved the switch back.
      return { confirmed, sent: chosen ?? !isToggleOn(state) };
    case 'ACTION_ENDED':
      return { confirmed, sent };
    case 'CALL_ENDED':
      return { confirmed: event.isRefused ? confirmed : (sent ?? confirmed), chosen };
    case 'RECORD_CAME':
      return { ...state, confirmed: event.isOn };
  }
}

/**
 * The state of a switch. The switch moves as soon as the user flips it. It moves back if the server
 * refuses the change, or if no call is made.
 */
export function useToggle(record: ToggleCard['toggleButton']): { isOn: boolean; flip: () => void } {
  const startsOn = Boolean(record?.selected?.fallbackValue);
  const [state, report] = useReducer(toggleReducer, { confirmed: startsOn });
  const { handler, actionState, clientActionLoading } = useActionHandler();
  const { requestId, isLoading, isSuccess, data } = actionState;
  const [isStarting, setStarting] = useState(false);
  const startAlone = useOneAtATime();
  const isRefused = isSuccess && data?.RESPONSE?.actionSuccess !== true;
  const mayCall = isStarting || clientActionLoading;

  // If several of these happen at once, they have to be reported in this order. If the user flips
  // the switch faster than the server answers, only the answer to the last call is seen here. It
  // then decides for all of these calls.
  useEffect(() => {
    if (requestId) {
      report({ type: 'CALL_BEGAN' });
    }
  }, [requestId]);
  useEffect(() => {
    if (!isLoading) {
      report({ type: 'CALL_ENDED', isRefused });
    }
  }, [requestId, isLoading, isRefused]);
  useEffect(() => {
    if (!mayCall) {
      report({ type: 'ACTION_ENDED' });
    }
  }, [mayCall, state.chosen]);
  useEffect(() => report({ type: 'RECORD_CAME', isOn: startsOn }), [record, startsOn]);

  const isOn = isToggleOn(state);
  function flip() {
    const action = record?.selectedContentValue?.action;
    if (!action) {
      report({ type: 'RECORD_CAME', isOn: !isOn });
      return;
    }
    startAlone(async () => {
      report({ type: 'FLIPPED' });
      setStarting(true);
      const end = () => setStarting(false);
      await limitWait(handler(action)).then(end, end);
    });
  }
  return { isOn, flip };
}
