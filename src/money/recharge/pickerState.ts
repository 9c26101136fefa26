import type {
  RangeFilterOption,
  RechargeCardsSearchWidgetData,
  RechargeFilterState,
  RechargePlanCard,
} from '@/network/wire/recharge';
import { listOf, textOf } from '@/platform/json';
import { optionsIn, type FilterFormData } from '@/serverPages/forms/filter/filterRules';
import { applyFiltersAndSearch, isDiscontinued } from './planSearch';

/** The choices by which the user has narrowed down the plans. */
export interface PickerState {
  /** With an empty text, all plans are listed. */
  category: string;
  searchInput: string;
  /** The applied filters, with which the filter sheet opens. */
  filters: RechargeFilterState;
}

export const initialPickerState = (categories: readonly string[]): PickerState => ({
  category: categories[0] ?? '',
  searchInput: '',
  filters: {},
});

/**
 * Applies a change. Once neither a text nor a filter is left, the page returns to the first
 * category.
 */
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

/** Converts the values of the filter form, and leaves out fields without a chosen option. */
export const filtersIn = (form: FilterFormData): RechargeFilterState =>
  Object.fromEntries(
    Object.entries(form)
      .map(([name, value]) => [name, optionsIn(value)] as const)
      .filter(([, options]) => options.length > 0),
  );

/** Removes all options with this title, even if they belong to different fields. */
export function withoutTitle(filters: RechargeFilterState, title: string): RechargeFilterState {
  const fields = Object.entries(filters).map(
    ([name, options]) => [name, options.filter((option) => titleOf(option) !== title)] as const,
  );
  return Object.fromEntries(fields.filter(([, options]) => options.length > 0));
}

/** The titles of the chosen options. */
export const filterTitles = ({ filters }: Pick<PickerState, 'filters'>): string[] =>
  Object.values(filters).flatMap((options) => options.map(titleOf));

const titleOf = ({ title }: RangeFilterOption) => textOf(title);

export const isSearching = (state: PickerState) =>
  state.searchInput.trim() !== '' || filterTitles(state).length > 0;

/**
 * The plans of the category or, if there is a search text or filter, the matches in all categories.
 */
export function matchingPlans(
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

/** Leaves out plans that are no longer sold, unless the user searches by text. */
export const visiblePlans = ({ searchInput }: PickerState, shown: readonly RechargePlanCard[]) =>
  searchInput ? shown : shown.filter((plan) => !isDiscontinued(plan));
