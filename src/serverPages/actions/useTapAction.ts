import { useRef } from 'react';
import type { Action } from '@/network/wire/action';
import { limitWait } from '@/platform/async';
import { useActionHandler, type ActionHandler, type HandleAction } from './useActionHandler';

type Options = Parameters<HandleAction> extends [Action, ...infer Rest] ? Rest : never;

type TapAction = (action?: Action | null, ...options: Options) => void;

/**
 * Runs the action of a tap, if there is one. This is for views that don't show the progress of
 * their calls. Further taps are ignored until the action has ended.
 */
export function useTapAction(): TapAction {
  return useSingleTap(useActionHandler());
}

/**
 * Ignores taps until the action of the last one has ended. People often tap again before they see
 * that something is happening.
 */
export function useSingleTap({ handler, isCalling }: ActionHandler): TapAction {
  const startAlone = useOneAtATime();

  return (action, ...options) => {
    if (action && !isCalling()) {
      startAlone(() => handler(action, ...options));
    }
  };
}

/** Returns a function that calls `start`, unless the work of an earlier call is still running. */
export function useOneAtATime(): (start: () => Promise<unknown>) => void {
  const isRunning = useRef(false);

  return (start) => {
    if (isRunning.current) {
      return;
    }
    isRunning.current = true;
    const end = () => {
      isRunning.current = false;
    };
    // If the phone never answers, the view has to react to taps again after a while.
    limitWait(start()).then(end, end);
  };
}
