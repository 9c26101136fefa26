import { useRef } from 'react';
import type { Action } from '@/network/wire/action';
import { limitWait } from '@/platform/async';
import { useActionHandler, type ActionHandler, type HandleAction } from './useActionHandler';

type Options = Parameters<HandleAction> extends [Action, ...infer Rest] ? Rest : never;

type TapAction = (action?: Action | null, ...options: Options) => void;

/** Runs what a tap asks for, if anything, for a view that shows nothing of how it fares. */
export function useTapAction(): TapAction {
  return useSingleTap(useActionHandler());
}

/** People tap once more before they see that something runs: that does nothing until it has ended. */
export function useSingleTap({ handler, isCalling }: ActionHandler): TapAction {
  const startAlone = useOneAtATime();

  return (action, ...options) => {
    if (action && !isCalling()) {
      startAlone(() => handler(action, ...options));
    }
  };
}

/** Starts nothing while what it started before still runs. */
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
    // A phone that stays silent must not leave the view dead.
    limitWait(start()).then(end, end);
  };
}
