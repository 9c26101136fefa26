import { ActionType } from '@/network/vocabulary/ActionType';
import { ActionTypes } from '@/network/vocabulary/ActionTypes';

/** What may hide or show the loader in a card's description. */
export interface LoaderCauses {
  /** The loader is on, and a look at the screen would end it. */
  isResettable: boolean;
  didCLActionFail: boolean;
  clientActionLoading?: boolean;
  isCallLoading: boolean;
  dataId?: string;
}

export interface ScreenFocus {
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
 * a new card), and of several the last in this order decides: so a call that starts with the tap
 * keeps the loader, which the focus alone would end.
 */
export function isLoaderOn(
  wasOn: boolean,
  before: LoaderCauses | undefined,
  now: LoaderCauses,
  focus: ScreenFocus,
): boolean {
  const hasChanged = (cause: keyof LoaderCauses) => !before || before[cause] !== now[cause];
  let isOn = wasOn;
  if (focus.isFocused && (focus.isGained || hasChanged('isResettable')) && now.isResettable) {
    isOn = false;
  }
  if (hasChanged('didCLActionFail') && now.didCLActionFail) {
    isOn = false;
  }
  if (hasChanged('clientActionLoading') && !now.clientActionLoading) {
    isOn = false;
  }
  if (hasChanged('isCallLoading') && now.isCallLoading) {
    isOn = true;
  }
  if (hasChanged('dataId')) {
    isOn = false;
  }
  return isOn;
}
