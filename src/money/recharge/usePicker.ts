import { useEffect, useReducer, useRef, useState } from 'react';
import type { RechargeCardsSearchWidgetData } from '@/network/wire/recharge';
import { isSameData, listOf } from '@/platform/json';
import { reportPicker } from './pickerEvents';
import { changePicker, isSearching, openPicker, type PickerState } from './pickerState';

export type ChangePicker = (change: Partial<PickerState>) => void;

/** What narrows the plans of a page, for as long as that is open. */
export function usePicker(
  data: RechargeCardsSearchWidgetData['data'],
): [state: PickerState, change: ChangePicker] {
  const categories = listOf(data?.rechargeCategories);
  const [state, change] = useReducer(
    (last: PickerState, next: Partial<PickerState>) => changePicker(last, next, categories),
    categories,
    openPicker,
  );
  const [known, setKnown] = useState(categories);
  if (!isSameData(known, categories)) {
    setKnown(categories);
    change({ category: categories[0] ?? '' });
  }

  useEffect(() => {
    if (state.category && !isSearching(state)) {
      reportPicker('RECHARGE_PLAN_CATEGORY_CLICKED', { category: state.category });
    }
  }, [state]);

  return [state, change];
}

/** In milliseconds, from the last letter. */
const TYPING_ENDS = 1000;

/** Tells what was typed once the user pauses. */
export function useTypingReport(): (searchText: string) => void {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  return (searchText) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(
      () => reportPicker('RECHARGE_PLAN_SEARCH_TYPED', { searchText }),
      TYPING_ENDS,
    );
  };
}
