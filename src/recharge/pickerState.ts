import type {
  RechargeCardsSearchWidgetData,
  RechargeFilterState,
  RechargePlanCard,
} from '@/network/wire/recharge';
import { listOf } from '@/platform/json';
import { applyFiltersAndSearch } from './planSearch';

/** What narrows the plans of the page. */
export interface PickerState {
  /** "" lists all plans. */
  category: string;
  searchInput: string;
  /** What the filter sheet opens with. */
  filters: RechargeFilterState;
}

export const openPicker = (categories: readonly string[]): PickerState => ({
  category: categories[0] ?? '',
  searchInput: '',
  filters: {},
});

/** Where neither a text nor a filter is left, the page lists what it opened with. */
export function changePicker(
  state: PickerState,
  change: Partial<PickerState>,
  categories: readonly string[],
): PickerState {
  const next = { ...state, ...change };
  return change.category !== undefined || isSearching(next)
    ? next
    : { ...next, category: categories[0] ?? '' };
}

/** Options of one title share their fate, whatever fields they belong to. */
export function withoutTitle(filters: RechargeFilterState, title: string): RechargeFilterState {
  const fields = Object.entries(filters).map(
    ([name, options]) => [name, options.filter((option) => option.title !== title)] as const,
  );
  return Object.fromEntries(fields.filter(([, options]) => options.length > 0));
}

/** The titles of the chosen options, each of which can be taken back. */
export const filterTitles = ({ filters }: PickerState): string[] =>
  Object.values(filters).flatMap((options) => options.map(({ title = '' }) => title));

const isSearching = (state: PickerState) =>
  state.searchInput.trim() !== '' || filterTitles(state).length > 0;

/** A text or filter covers all plans, not only those of the category. */
export function shownPlans(
  state: PickerState,
  data: RechargeCardsSearchWidgetData['data'],
): readonly RechargePlanCard[] {
  const plans = listOf(data?.rechargePlanCards);
  const { category, searchInput, filters } = state;
  if (isSearching(state)) {
    return applyFiltersAndSearch(searchInput, filters, plans);
  }
  return category
    ? plans.filter(({ categories }) =>
        listOf(categories).some(({ categoryName }) => categoryName === category),
      )
    : plans;
}
