/*
 * Holds the state of the plan picker and reports what the user does in it. Each change passes
 * through a reducer that has the current categories at hand, and the new state then triggers the
 * report of a category. Typed text is reported separately, after a pause.
 */
import { useEffect, useReducer, useRef, useState } from 'react';
import type { RechargeCardsSearchWidgetData } from '@/network/wire/recharge';
import { isSameData, listOf } from '@/platform/json';
import { reportPicker } from './pickerEvents';
import { changePicker, initialPickerState, isSearching, type PickerState } from './pickerState';

export type ChangePicker = (change: Partial<PickerState>) => void;

/** Keeps the chosen category, search text and filters while the page is open. */
export function usePicker(
  data: RechargeCardsSearchWidgetData['data'],
): [state: PickerState, change: ChangePicker] {
  const categories = listOf(data?.rechargeCategories);
  const [state, change] = useReducer(
    (last: PickerState, next: Partial<PickerState>) => changePicker(last, next, categories),
    categories,
    initialPickerState,
  );
  const [knownCategories, setKnownCategories] = useState(categories);
  // Compares contents, so equal categories in a new array keep the user's choice. Both updates
  // happen while rendering: remembering the new list ends the repetition, and the first category,
  // or '' if there is none, replaces a choice that may be gone.
  if (!isSameData(knownCategories, categories)) {
    setKnownCategories(categories);
    change({ category: categories[0] ?? '' });
  }

  useEffect(() => {
    if (state.category && !isSearching(state)) {
      reportPicker('RECHARGE_PLAN_CATEGORY_CLICKED', { category: state.category });
    }
  }, [state]);

  return [state, change];
}

/** Milliseconds since the last key press. */
const TYPING_PAUSE = 1000;

/** Returns a function that reports the search text once the user pauses. */
export function useTypingReport(): (searchText: string) => void {
  // A ref lets each key press cancel the timer of the one before without a new render.
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  return (searchText) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(
      () => reportPicker('RECHARGE_PLAN_SEARCH_TYPED', { searchText }),
      TYPING_PAUSE,
    );
  };
}
