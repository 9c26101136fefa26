import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ActionHandler } from '@/actions/ActionHandler';
import { endsWithFocus, isLoaderOn, type LoaderCauses } from './loaderRules';

type WatchedHandler = Pick<
  ActionHandler,
  'actionState' | 'clientActionLoading' | 'didCLActionFail' | 'setDidCLActionFail'
>;

/**
 * Whether a loader stands in for the text that was tapped. `start` belongs into the press, before
 * the action.
 */
export function useActionLoader(
  actionType: string | undefined,
  { actionState, clientActionLoading, didCLActionFail, setDidCLActionFail }: WatchedHandler,
  dataId?: string,
): { isLoading: boolean; start: () => void } {
  const [isOn, setOn] = useState(false);
  // Error screens show cards outside of any route.
  const navigation = use(NavigationContext);
  const params = use(NavigationRouteContext)?.params as { cancelCLAction?: unknown } | undefined;

  const causes: LoaderCauses = {
    isResettable: isOn && endsWithFocus(actionType),
    didCLActionFail,
    clientActionLoading,
    isCallLoading: actionState.isLoading,
    dataId,
  };
  const known = useRef<LoaderCauses>(undefined);
  const applyRules = useEffectEvent((isGained: boolean) => {
    const isFocused = navigation?.isFocused() ?? true;
    setOn(isLoaderOn(isOn, known.current, causes, { isFocused, isGained }));
    known.current = causes;
    if (didCLActionFail) {
      setDidCLActionFail(false);
    }
  });
  useEffect(() => applyRules(false));
  useEffect(() => navigation?.addListener('focus', () => applyRules(true)), [navigation]);

  return { isLoading: isOn && params?.cancelCLAction !== true, start: () => setOn(true) };
}
