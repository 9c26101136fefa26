import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { LottieView } from '@/designsystem/animation/LottieView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { Action } from '@/network/wire/action';
import { ActionType, ActionTypes } from '@/network/wire/actionTypes';
import { requireAsset } from '@/platform/assets/requireAsset';
import { limitWait } from '@/platform/async';
import { useActionHandler, type HandleAction } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';

const size = tesselDimension.normalizeHorizontal(25);

/** Stands in for what was tapped while its action runs. */
export function ActionLoader({ isWhite = false }) {
  return (
    <LottieView
      source={requireAsset(isWhite ? 'ACTION_LOADER_WHITE_LOTTIE' : 'ACTION_LOADER_LOTTIE')}
      loop
      autoPlay
      width={size}
      height={size}
    />
  );
}

/** Runs the action of a text, and says whether a loader stands in for the text meanwhile. */
export function useActionLoader(
  action: Action | null | undefined,
  dataId?: string,
): { isLoading: boolean; run: () => void } {
  const actionHandler = useActionHandler();
  const { actionState, clientActionLoading, didCLActionFail, setDidCLActionFail } = actionHandler;
  const [isOn, setOn] = useState(false);
  const [isStarting, setStarting] = useState(false);
  // Error screens show cards outside of any route.
  const navigation = use(NavigationContext);
  const params = use(NavigationRouteContext)?.params as { cancelCLAction?: unknown } | undefined;

  const causes: LoaderCauses = {
    isResettable: isOn && endsWithFocus(action?.type),
    didCLActionFail,
    isStarting,
    clientActionLoading,
    isCallLoading: actionState.isLoading,
    didCallFail: actionState.isError,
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

  const showAndRun: HandleAction = (...started) => {
    const end = () => setStarting(false);
    setOn(true);
    setStarting(true);
    const running = actionHandler.handler(...started);
    limitWait(running).then(end, end);
    return running;
  };
  const tap = useSingleTap({ ...actionHandler, handler: showAndRun });

  return { isLoading: isOn && params?.cancelCLAction !== true, run: () => tap(action) };
}

/** What may hide or show the loader in a card's description. */
export interface LoaderCauses {
  /** The loader is on, and a look at the screen would end it. */
  isResettable: boolean;
  didCLActionFail: boolean;
  /** The action is still on its way to a call or to the PIN screen. */
  isStarting: boolean;
  clientActionLoading: boolean;
  isCallLoading: boolean;
  didCallFail: boolean;
  dataId?: string;
}

interface ScreenFocus {
  isFocused: boolean;
  /** The screen has come back into focus just now. */
  isGained: boolean;
}

/** These lead through the screen for the UPI PIN and back. */
const focusKeepers: ReadonlySet<string | undefined> = new Set([
  ActionTypes.CL_CHECK_BALANCE,
  ActionType.KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT,
]);

export function endsWithFocus(actionType: string | undefined): boolean {
  return !focusKeepers.has(actionType);
}

/**
 * Whether the loader is on after what one event has changed. Only a changed cause counts (all do for
 * a new card), and of several the last in this order decides.
 */
export function isLoaderOn(
  wasOn: boolean,
  before: LoaderCauses | undefined,
  now: LoaderCauses,
  focus: ScreenFocus,
): boolean {
  const hasChanged = (cause: keyof LoaderCauses) => !before || before[cause] !== now[cause];
  let isOn = wasOn;
  const hasNothingToShow = hasChanged('isResettable') && !now.isCallLoading;
  if (focus.isFocused && (focus.isGained || hasNothingToShow) && now.isResettable) {
    isOn = false;
  }
  if (hasChanged('didCLActionFail') && now.didCLActionFail) {
    isOn = false;
  }
  if (hasChanged('clientActionLoading') && !now.clientActionLoading) {
    isOn = false;
  }
  // Without a network, for one, nothing has come of the tap.
  const isRunning = now.isStarting || now.clientActionLoading || now.isCallLoading;
  if (hasChanged('isStarting') && !isRunning) {
    isOn = false;
  }
  if (hasChanged('isCallLoading')) {
    // An answer opens its page before it gets here. Without one there is nothing to come back from.
    const leadsOn = !now.didCallFail && !(now.isResettable && focus.isFocused);
    isOn = now.isCallLoading || (isOn && (isRunning || leadsOn));
  }
  if (hasChanged('dataId')) {
    isOn = false;
  }
  return isOn;
}
