import { useState } from 'react';
import type { Action } from '@/network/wire/action';

/** Runs actions and tells how the last one fares. Each view that asks for one has its own. */
export interface ActionHandler {
  handler: (action: Action) => unknown;
  actionState: { isLoading: boolean; isSuccess: boolean };
}

type UseActionHandler = () => ActionHandler;

let registered: UseActionHandler | undefined;

/** Called once, as the feature that owns actions loads. */
export function registerActionHandler(useActionHandler: UseActionHandler): void {
  registered = useActionHandler;
}

export function useRegisteredActionHandler(): ActionHandler {
  // A view keeps the hook that it began with, whatever is registered later.
  const [useActionHandler] = useState<UseActionHandler>(() => registered ?? useNoActions);
  return useActionHandler();
}

const idle: ActionHandler = {
  handler: () => undefined,
  actionState: { isLoading: false, isSuccess: false },
};

function useNoActions(): ActionHandler {
  return idle;
}
