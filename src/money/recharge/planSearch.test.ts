/*
 * Checks which plans remain after a search text and range filters, how data texts are shortened
 * and which tag marks a plan as no longer sold. One shared list of plans serves the search tests,
 * and the tables pair an input with the ids or text it must give.
 */
import type { RechargeFilterState, RechargePlanCard } from '@/network/wire/recharge';
import { applyFiltersAndSearch, formatPackData, isDiscontinued } from './planSearch';

const plan = (
  price: number,
  days?: number,
  description?: string,
  data?: number,
): RechargePlanCard => ({
  rechargePlanId: `P${price}`,
  rechargePlanDetail: {
    amountDetail: { value: price, valueText: String(price) },
    validityDetail: { value: days, valueText: `${days} days` },
    dataDetail: { value: data },
    description,
  },
});

const plans = [
  plan(30, 7, 'Calls, 2GB/day', 2),
  plan(70, 28, '2 gb once', 0),
  plan(129, 28),
  plan(299, 84, 'Calls without\nlimit'),
  // The details of a plan may be missing.
  { rechargePlanId: 'P0' },
];
/**
 * Ids are enough to compare, since each price gives its own id. Their order counts too, so a
 * result that is sorted differently would fail.
 */
const found = (text: string, filters?: RechargeFilterState) =>
  applyFiltersAndSearch(text, filters, plans).map(({ rechargePlanId }) => rechargePlanId);

/**
 * The ranges of one filter are alternatives, and a null limit is open. 30 passes the first range
 * and 129 and 299 the second, while 70 is in neither.
 */
const belowOr100 = [{ maxRange: 49, minRange: null }, { minRange: 100 }];
const weeks4 = [{ minRange: 28, maxRange: 28 }];

test.each<[string, RechargeFilterState | undefined, string[]]>([
  ['2 GB', undefined, ['P30', 'P70']],
  ['29', undefined, ['P129', 'P299']],
  ['WITHOUT limit', undefined, ['P299']],
  // The validity isn't searched.
  ['84 days', undefined, []],
  ['', { Amount: belowOr100 }, ['P30', 'P129', 'P299']],
  ['', { Amount: belowOr100, Validity: weeks4 }, ['P129']],
  ['', { Amount: [], Validity: weeks4 }, ['P70', 'P129']],
  ['2gb', { Validity: weeks4 }, ['P70']],
  // A plan with the value 0 is in no range.
  ['', { Data: [{ minRange: 0 }] }, ['P30']],
  ['', { Colour: [{}] }, []],
])('the text "%s" with the filters %j finds %j', (text, filters, expected) => {
  expect(found(text, filters)).toEqual(expected);
});

// Spaces alone compact to an empty query and a filter without options is dropped, so neither step
// copies the array. toBe checks for the same object.
test('without a text or filter, the same array is returned', () => {
  expect(applyFiltersAndSearch('  ', { Amount: [] }, plans)).toBe(plans);
});

test.each([
  ['1.00 GB/day', '1 GB/day'],
  ['3.00GB and 2.00 GB', '3GB and 2 GB'],
  ['1.50 GB', '1.50 GB'],
  ['10.00', '10.00'],
  ['1.005 GB', '1.005 GB'],
  [undefined, ''],
])('the pack text %s is shown as %s', (text, expected) => {
  expect(formatPackData(text)).toBe(expected);
});

test('a plan is no longer sold if it has the tag DISCONTINUED', () => {
  expect(
    [['DISCONTINUED'], ['PLAN_DISCONTINUED'], undefined].map((tags) => isDiscontinued({ tags })),
  ).toEqual([true, false, false]);
});
