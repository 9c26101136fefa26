import { useActionHandler } from '@/actions/useActionHandler';
import type { Action } from '@/network/wire/Action';

/** Runs what a tap asks for, if anything, for a view that shows nothing of how it fares. */
export function useTapAction(): (action?: Action) => void {
  const { handler } = useActionHandler();
  return (action) => {
    if (action) {
      void handler(action);
    }
  };
}
