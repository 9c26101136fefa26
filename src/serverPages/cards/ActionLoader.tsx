import { NavigationContext } from '@react-navigation/native';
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

/** Replaces the text or button that was tapped while its action runs. */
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

/** Runs the action of a text, and tells whether a loader has to replace the text meanwhile. */
export function useActionLoader(
  action: Action | null | undefined,
  dataId?: string,
): { isLoading: boolean; run: () => void } {
  const actionHandler = useActionHandler();
  const { actionState, clientActionLoading, didCLActionFail, setDidCLActionFail } = actionHandler;
  const [isOn, setOn] = useState(false);
  const [isStarting, setStarting] = useState(false);
  // Error screens show cards outside of any route, where this is undefined.
  const navigation = use(NavigationContext);

  const inputs: LoaderInputs = {
    isOnUntilFocus: isOn && endsOnFocus(action?.type),
    didCLActionFail,
    isStarting,
    clientActionLoading,
    isCallLoading: actionState.isLoading,
    didCallFail: actionState.isError,
    dataId,
  };
  const lastInputs = useRef<LoaderInputs>(undefined);
  const applyRules = useEffectEvent((isGained: boolean) => {
    const isFocused = navigation?.isFocused() ?? true;
    setOn(isLoaderOn(isOn, lastInputs.current, inputs, { isFocused, isGained }));
    lastInputs.current = inputs;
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

  return { isLoading: isOn, run: () => tap(action) };
}

/** The facts that decide whether a loader replaces a card's description. */
export interface LoaderInputs {
  /** The loader is on, and has to end when the screen comes back into focus. */
  isOnUntilFocus: boolean;
  didCLActionFail: boolean;
  /** The action has started, but has not yet reached its call or the PIN screen. */
  isStarting: boolean;
  clientActionLoading: boolean;
  isCallLoading: boolean;
  didCallFail: boolean;
  dataId?: string;
}

interface ScreenFocus {
  isFocused: boolean;
  /** The screen has just come back into focus. */
  isGained: boolean;
}

/** These actions open the screen for the UPI PIN, and are still running when the user returns. */
const pinActions: ReadonlySet<string | undefined> = new Set([
  ActionTypes.CL_CHECK_BALANCE,
  ActionType.KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT,
]);

/** Whether the loader of an action ends when the screen comes back into focus. */
export function endsOnFocus(actionType: string | undefined): boolean {
  return !pinActions.has(actionType);
}

/**
 * Whether the loader is on after an event. Only the inputs that the event has changed count; for a
 * new card, all of them do. If several have changed, the last rule that applies decides.
 */
export function isLoaderOn(
  wasOn: boolean,
  before: LoaderInputs | undefined,
  now: LoaderInputs,
  focus: ScreenFocus,
): boolean {
  const hasChanged = (input: keyof LoaderInputs) => !before || before[input] !== now[input];
  let isOn = wasOn;
  const hasStartedWithoutCall = hasChanged('isOnUntilFocus') && !now.isCallLoading;
  if (focus.isFocused && (focus.isGained || hasStartedWithoutCall) && now.isOnUntilFocus) {
    isOn = false;
  }
  if (hasChanged('didCLActionFail') && now.didCLActionFail) {
    isOn = false;
  }
  if (hasChanged('clientActionLoading') && !now.clientActionLoading) {
    isOn = false;
  }
  // The action may end without a call or a PIN screen, for example if there is no network.
  const isRunning = now.isStarting || now.clientActionLoading || now.isCallLoading;
  if (hasChanged('isStarting') && !isRunning) {
    isOn = false;
  }
  if (hasChanged('isCallLoading')) {
    // An answer opens its page before it is seen here. If this screen still has the focus, no page
    // was opened, and the loader would wait in vain for the user to come back.
    const isContinuedElsewhere = !now.didCallFail && !(now.isOnUntilFocus && focus.isFocused);
    isOn = now.isCallLoading || (isOn && (isRunning || isContinuedElsewhere));
  }
  if (hasChanged('dataId')) {
    isOn = false;
  }
  return isOn;
}
