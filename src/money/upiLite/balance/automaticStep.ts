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

/** What the action of a card may ask of the phone without a tap. */
const AutomaticStep = sameText(
  'CLIENT_UPI_LITE_REGISTER_ARPC',
  'CLIENT_GET_LITE_BALANCE',
  'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_REACTIVATION',
);
export type AutomaticStep = keyof typeof AutomaticStep;

interface Situation {
  isBound: boolean;
  /** The page is a kept copy: what came with it has had its turn. */
  isCopy: boolean;
  isInFront: boolean;
  /** For this action while the wallet was bound as it is now. */
  wasTaken: boolean;
}

/** The step that a card has to take now, if any. */
function dueStep(
  action: Action | undefined,
  { isBound, isCopy, isInFront, wasTaken }: Situation,
): AutomaticStep | undefined {
  const step = automaticStepOf(action);
  const isNeeded = step !== 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_REACTIVATION' || !isBound;
  return isNeeded && isInFront && !isCopy && !wasTaken ? step : undefined;
}

export function automaticStepOf(action: Action | undefined): AutomaticStep | undefined {
  const type = action?.params?.clLibraryAction?.type ?? '';
  return Object.hasOwn(AutomaticStep, type) ? (type as AutomaticStep) : undefined;
}

interface Props {
  action: Action;
  takeStep: CardActions['takeStep'];
}

/** Has the phone take the step that came with a card, once. */
export function AutomaticStepTaker({ action, takeStep }: Props) {
  const isCopy = use(PageCopyContext) ?? false;
  const isInFront = useIsFocused();
  const isBoundAsDrawn = useSelector((state: RootState) => getLiteCLState(state).header?.isBound);

  const look = useEffectEvent(() => {
    const isBound = currentState()?.UPILiteStore.upiLiteCLState.header?.isBound ?? false;
    const wasTaken = taken.get(action)?.has(isBound) ?? false;
    const step = dueStep(action, { isBound, isCopy, isInFront, wasTaken });
    if (step) {
      taken.set(action, new Set(taken.get(action)).add(isBound));
      takeStep(step, { ...action.params });
    }
  });

  useEffect(() => {
    let isCurrent = true;
    const lookNow = () => isCurrent && look();
    // Before it has been read back, every wallet seems to be missing.
    limitWait(whenRestored('UPILiteStore')).then(lookNow, lookNow);
    return () => {
      isCurrent = false;
    };
  }, [action, isCopy, isInFront, isBoundAsDrawn]);

  return null;
}

/** By the very record that came from the server, which outlives the cards that show it. */
const taken = new WeakMap<Action, ReadonlySet<boolean>>();
