import type {
  RangeFilterOption,
  RechargeCardsSearchWidgetData,
  RechargeFilterState,
  RechargePlanCard,
} from '@/network/wire/recharge';
import { listOf, textOf } from '@/platform/json';
import { optionsIn, type FilterFormData } from '@/serverPages/forms/filter/filterRules';
import { applyFiltersAndSearch, isDiscontinued } from './planSearch';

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

/** What the filter form gives. Its fields without a choice filter nothing. */
export const filtersIn = (form: FilterFormData): RechargeFilterState =>
  Object.fromEntries(
    Object.entries(form)
      .map(([name, value]) => [name, optionsIn(value)] as const)
      .filter(([, options]) => options.length > 0),
  );

/** Options of one title share their fate, whatever fields they belong to. */
export function withoutTitle(filters: RechargeFilterState, title: string): RechargeFilterState {
  const fields = Object.entries(filters).map(
    ([name, options]) => [name, options.filter((option) => titleOf(option) !== title)] as const,
  );
  return Object.fromEntries(fields.filter(([, options]) => options.length > 0));
}

/** The titles of the chosen options, each of which can be taken back. */
export const filterTitles = ({ filters }: Pick<PickerState, 'filters'>): string[] =>
  Object.values(filters).flatMap((options) => options.map(titleOf));

const titleOf = ({ title }: RangeFilterOption) => textOf(title);

export const isSearching = (state: PickerState) =>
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

/** What is drawn of them: plans that can't be bought any more stand only among what a text has found. */
export const listedPlans = ({ searchInput }: PickerState, shown: readonly RechargePlanCard[]) =>
  searchInput ? shown : shown.filter((plan) => !isDiscontinued(plan));
