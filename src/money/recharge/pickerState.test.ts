/*
 * Runs the picker's rules without rendering anything. The main table applies a series of changes
 * to the initial state, then checks both the category left selected and the plans that would be
 * listed. The remaining tests cover missing categories, removing filters by title and converting
 * the form's values.
 */
import type { RechargePlanCard } from '@/network/wire/recharge';
import {
  changePicker,
  filtersIn,
  filterTitles,
  initialPickerState,
  matchingPlans,
  visiblePlans,
  withoutTitle,
  type PickerState,
} from './pickerState';

const categories = ['A', 'B'];
const plan = (price: number, category: string, tags?: string[]): RechargePlanCard => ({
  rechargePlanId: price,
  categories: [{ categoryName: category }],
  tags,
  rechargePlanDetail: { amountDetail: { value: price, valueText: String(price) } },
});
/**
 * The plan for 19 is the discontinued one, so its presence in a result shows whether such plans
 * were left out.
 */
const data = {
  rechargeCategories: categories,
  rechargePlanCards: [plan(10, 'A'), plan(15, 'B'), plan(19, 'A', ['DISCONTINUED']), plan(50, 'B')],
};

/**
 * Matches the prices 10, 15 and 19 but not 50.
 */
const cheap = { id: 'c', title: 'Up to ₹20', maxRange: 20 };
const long = { id: 'l', title: 'Long' };
const filters = { Amount: [cheap] };

type Step = Partial<PickerState>;

// A text of 1 finds 10, 15 and 19, and keeps the discontinued 19 because the user searches by
// text. The filter matches the same three, but without a text 19 is left out. A space is trimmed
// when deciding whether a search is on, yet still counts as text in visiblePlans, hence 10 and 19.
test.each<[string, Step[], string, number[]]>([
  ['the page opens with the first category', [], 'A', [10]],
  ['a chosen category lists its plans', [{ category: 'B' }], 'B', [15, 50]],
  [
    'a search text covers all categories',
    [{ category: 'B' }, { searchInput: '1' }],
    'B',
    [10, 15, 19],
  ],
  [
    'without its search text, the page returns to the first category',
    [{ category: 'B' }, { searchInput: '1' }, { searchInput: '' }],
    'A',
    [10],
  ],
  [
    'spaces return to the first category, and also list plans that are no longer sold',
    [{ category: 'B' }, { searchInput: ' ' }],
    'A',
    [10, 19],
  ],
  ['a filter covers all categories', [{ filters }], 'A', [10, 15]],
  [
    'without its last filter, the page returns to the first category',
    [{ category: 'B' }, { filters }, { filters: {} }],
    'A',
    [10],
  ],
  [
    'a search text still counts after the filters are removed',
    [{ searchInput: '5' }, { filters }, { filters: {} }],
    'A',
    [15, 50],
  ],
  [
    'a filter field without options is no filter',
    [{ category: 'B' }, { filters: { Amount: [] } }],
    'A',
    [10],
  ],
])('%s', (_, steps, category, listed) => {
  // Each step goes through changePicker on top of the last state, since the return to the first
  // category depends on what the earlier steps left behind.
  const state = steps.reduce<PickerState>(
    (last, step) => changePicker(last, step, categories),
    initialPickerState(categories),
  );
  expect(state.category).toBe(category);
  const ids = visiblePlans(state, matchingPlans(state, data)).map((each) => each.rechargePlanId);
  expect(ids).toEqual(listed);
});

test('without categories all plans are listed, also after a search', () => {
  const state = changePicker(initialPickerState([]), { searchInput: '' }, []);
  // All four are counted, including the discontinued plan, because matchingPlans doesn't leave it
  // out.
  expect(matchingPlans(state, data)).toHaveLength(4);
  expect(matchingPlans(state, undefined)).toEqual([]);
});

test('options with the same title are removed together, and fields left empty are removed too', () => {
  // Removing Long takes it out of both fields. Amount keeps its other option, while Validity is
  // left empty and disappears.
  const chosen = { Amount: [cheap, long], Validity: [long] };
  expect(filterTitles({ filters: chosen })).toEqual(['Up to ₹20', 'Long', 'Long']);
  expect(withoutTitle(chosen, 'Long')).toEqual(filters);
  expect(withoutTitle({ Data: [{ id: 'n' }] }, '')).toEqual({});
});

test('fields of the filter form without a chosen option are left out', () => {
  // A single option, as in Talktime, is wrapped in a list, while null and an empty list both count
  // as nothing chosen.
  expect(filtersIn({ Amount: [cheap], Validity: [], Data: null, Talktime: long })).toEqual({
    Amount: [cheap],
    Talktime: [long],
  });
});
