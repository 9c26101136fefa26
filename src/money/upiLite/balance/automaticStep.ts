import { useIsFocused } from '@react-navigation/native';
import { use, useEffect, useEffectEvent } from 'react';
import { useSelector } from 'react-redux';
import type { RootState } from '@/app/store';
import type { Action } from '@/network/wire/action';
import { getLiteCLState } from '@/npci/UPILiteSlice';
import { limitWait } from '@/platform/async';
import { currentState, whenRestored } from '@/platform/storeRef';
import { sameText } from '@/platform/text/sameText';
import { PageCopyContext } from '@/serverPages/pages/pageCopy';
import type { CardActions } from './createCardActions';

/** The steps that the action of a card may start without a tap. */
const AutomaticStep = sameText(
  'CLIENT_UPI_LITE_REGISTER_ARPC',
  'CLIENT_GET_LITE_BALANCE',
  'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_REACTIVATION',
);
export type AutomaticStep = keyof typeof AutomaticStep;

interface Situation {
  /** The phone has a UPI Lite wallet. */
  isBound: boolean;
  /** The page is a stored copy, so the step that came with it must not run again. */
  isCopy: boolean;
  isInFront: boolean;
  /**
   * This step has already run for a wallet in the same state. It may run once while the phone has
   * no wallet, and once while it has one.
   */
  hasRun: boolean;
}

/** Returns the step that a card has to run now, if any. */
function dueStep(
  action: Action | undefined,
  { isBound, isCopy, isInFront, hasRun }: Situation,
): AutomaticStep | undefined {
  const step = automaticStepOf(action);
  const isNeeded = step !== 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_REACTIVATION' || !isBound;
  return isNeeded && isInFront && !isCopy && !hasRun ? step : undefined;
}

export function automaticStepOf(action: Action | undefined): AutomaticStep | undefined {
  const type = action?.params?.clLibraryAction?.type ?? '';
  return Object.hasOwn(AutomaticStep, type) ? (type as AutomaticStep) : undefined;
}

interface Props {
  action: Action;
  runStep: CardActions['runStep'];
}

/** Runs the step that came with a card once. Renders nothing. */
export function AutomaticStepRunner({ action, runStep }: Props) {
  const isCopy = use(PageCopyContext) ?? false;
  const isInFront = useIsFocused();
  const isBoundAsDrawn = useSelector((state: RootState) => getLiteCLState(state).header?.isBound);

  const runDueStep = useEffectEvent(() => {
    const isBound = currentState()?.UPILiteStore.upiLiteCLState.header?.isBound ?? false;
    const hasRun = stepsRun.get(action)?.has(isBound) ?? false;
    const step = dueStep(action, { isBound, isCopy, isInFront, hasRun });
    if (step) {
      stepsRun.set(action, new Set(stepsRun.get(action)).add(isBound));
      runStep(step, { ...action.params });
    }
  });

  useEffect(() => {
    let isCurrent = true;
    const runNow = () => isCurrent && runDueStep();
    // Until the stored state has been read back, the wallet seems to be missing.
    limitWait(whenRestored('UPILiteStore')).then(runNow, runNow);
    return () => {
      isCurrent = false;
    };
  }, [action, isCopy, isInFront, isBoundAsDrawn]);

  return null;
}

/**
 * For each action, the values of `isBound` with which its step has run. The keys are the server's
 * own records, because cards may be mounted again with the same record.
 */
const stepsRun = new WeakMap<Action, ReadonlySet<boolean>>();
