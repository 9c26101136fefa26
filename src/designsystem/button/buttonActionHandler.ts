import { useState } from 'react';
import type { Action } from '@/network/wire/action';

/** Runs actions and tells the state of the last one. Each view that calls the hook has its own. */
export interface ButtonActionHandler {
  handler: (action: Action) => unknown;
  actionState: { isLoading: boolean; isSuccess: boolean };
}

type UseActionHandler = () => ButtonActionHandler;

let registered: UseActionHandler | undefined;

/** Called once, when the feature that runs actions is loaded. */
export function registerActionHandler(useActionHandler: UseActionHandler): void {
  registered = useActionHandler;
}

export function useRegisteredActionHandler(): ButtonActionHandler {
  // React needs each view to go on calling the same hook, even if another is registered later.
  const [useActionHandler] = useState<UseActionHandler>(() => registered ?? useNoActions);
  return useActionHandler();
}

const idle: ButtonActionHandler = {
  handler: () => undefined,
  actionState: { isLoading: false, isSuccess: false },
};

function useNoActions(): ButtonActionHandler {
  return idle;
}
