import type { RechargePlanCard } from '@/network/wire/recharge';
import {
  changePicker,
  filtersIn,
  filterTitles,
  listedPlans,
  openPicker,
  shownPlans,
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
const data = {
  rechargeCategories: categories,
  rechargePlanCards: [plan(10, 'A'), plan(15, 'B'), plan(19, 'A', ['DISCONTINUED']), plan(50, 'B')],
};

const cheap = { id: 'c', title: 'Up to ₹20', maxRange: 20 };
const long = { id: 'l', title: 'Long' };
const filters = { Amount: [cheap] };

type Step = Partial<PickerState>;

test.each<[string, Step[], string, number[]]>([
  ['as it opens', [], 'A', [10]],
  ['a category', [{ category: 'B' }], 'B', [15, 50]],
  ['a text covers all plans', [{ category: 'B' }, { searchInput: '1' }], 'B', [10, 15, 19]],
  ['cleared', [{ category: 'B' }, { searchInput: '1' }, { searchInput: '' }], 'A', [10]],
  ['spaces', [{ category: 'B' }, { searchInput: ' ' }], 'A', [10, 19]],
  ['a filter', [{ filters }], 'A', [10, 15]],
  [
    'the same without its last option',
    [{ category: 'B' }, { filters }, { filters: {} }],
    'A',
    [10],
  ],
  [
    'a text that outlasts a filter',
    [{ searchInput: '5' }, { filters }, { filters: {} }],
    'A',
    [15, 50],
  ],
  ['nothing chosen', [{ category: 'B' }, { filters: { Amount: [] } }], 'A', [10]],
])('%s', (_, steps, category, listed) => {
  const state = steps.reduce<PickerState>(
    (last, step) => changePicker(last, step, categories),
    openPicker(categories),
  );
  expect(state.category).toBe(category);
  const ids = listedPlans(state, shownPlans(state, data)).map((each) => each.rechargePlanId);
  expect(ids).toEqual(listed);
});

test('without categories all plans are listed, also after a search', () => {
  const state = changePicker(openPicker([]), { searchInput: '' }, []);
  expect(shownPlans(state, data)).toHaveLength(4);
  expect(shownPlans(state, undefined)).toEqual([]);
});

test('options of one title go together, and a field without any goes too', () => {
  const chosen = { Amount: [cheap, long], Validity: [long] };
  expect(filterTitles({ filters: chosen })).toEqual(['Up to ₹20', 'Long', 'Long']);
  expect(withoutTitle(chosen, 'Long')).toEqual(filters);
  expect(withoutTitle({ Data: [{ id: 'n' }] }, '')).toEqual({});
});

test('what the form gives filters by its chosen options alone', () => {
  expect(filtersIn({ Amount: [cheap], Validity: [], Data: null, Talktime: long })).toEqual({
    Amount: [cheap],
    Talktime: [long],
  });
});
