import { useEffect, useReducer, useState } from 'react';
import type { ToggleCard } from '@/network/wire/card';
import { limitWait } from '@/platform/async';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';

/** What is known of a switch. It shows the newest of the three that is there. */
export interface ToggleState {
  /** What the server has said or accepted. */
  known: boolean;
  /** What the running call asks for. */
  sent?: boolean;
  /** What the user has chosen, until the action begins its call. */
  chosen?: boolean;
}

export type ToggleEvent =
  | { type: 'FLIPPED' }
  | { type: 'CALL_BEGAN' }
  /** The action has ended, perhaps without a call: there was no network, or no PIN. */
  | { type: 'ACTION_ENDED' }
  | { type: 'CALL_ENDED'; isRefused: boolean }
  | { type: 'RECORD_CAME'; isOn: boolean };

export const isToggleOn = ({ known, sent, chosen }: ToggleState) => chosen ?? sent ?? known;

export function toggleReducer(state: ToggleState, event: ToggleEvent): ToggleState {
  const { known, sent, chosen } = state;
  switch (event.type) {
    case 'FLIPPED':
      return { ...state, chosen: !isToggleOn(state) };
    case 'CALL_BEGAN':
      // On a slow phone the call may begin after the switch has gone back.
      return { known, sent: chosen ?? !isToggleOn(state) };
    case 'ACTION_ENDED':
      return { known, sent };
    case 'CALL_ENDED':
      return { known: event.isRefused ? known : (sent ?? known), chosen };
    case 'RECORD_CAME':
      return { ...state, known: event.isOn };
  }
}

/** Shows each flip at once, and takes it back when the server refuses it or never hears of it. */
export function useToggle(record: ToggleCard['toggleButton']): { isOn: boolean; flip: () => void } {
  const startsOn = Boolean(record?.selected?.fallbackValue);
  const [state, report] = useReducer(toggleReducer, { known: startsOn });
  const { handler, actionState, clientActionLoading } = useActionHandler();
  const { requestId, isLoading, isSuccess, data } = actionState;
  const [isStarting, setStarting] = useState(false);
  const startAlone = useOneAtATime();
  const isRefused = isSuccess && data?.RESPONSE?.actionSuccess !== true;
  const mayCall = isStarting || clientActionLoading;

  // Where several of these happen at once, they are reported in this order. Of calls that follow each
  // other faster than the answers, only the last one's answer is heard: it decides for all of them.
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
