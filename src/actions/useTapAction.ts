import { useRef } from 'react';

import { useActionHandler } from './useActionHandler';

import { limitWait } from '@/platform/async/limitWait';

import type { RunAction } from './ActionHandler';
import type { Action } from '@/network/wire/Action';

type Options = Parameters<RunAction> extends [Action, ...infer Rest] ? Rest : never;

/**
 * Runs what a tap asks for, if anything, for a view that shows nothing of how it fares. People tap
 * such a view again: that does nothing until its own call has ended.
 */
export function useTapAction(): (action?: Action | null, ...options: Options) => void {
  const { handler, isCalling } = useActionHandler();
  const isStarting = useRef(false);

  return (action, ...options) => {
    if (!action || isStarting.current || isCalling()) {
      return;
    }
    isStarting.current = true;
    const end = () => {
      isStarting.current = false;
    };
    // A phone that stays silent must not leave the view dead.
    limitWait(handler(action, ...options)).then(end, end);
  };
}
