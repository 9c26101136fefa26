import type {
  RangeFilterOption,
  RechargeFilterState,
  RechargePlanCard,
  RechargePlanDetail,
} from '@/network/wire/recharge';
import { listOf, ownEntry } from '@/platform/json';

/** Returns the plans that pass every filter and match the text, in their original order. */
export function applyFiltersAndSearch(
  searchText: string,
  filters: RechargeFilterState | undefined,
  plans: readonly RechargePlanCard[],
): readonly RechargePlanCard[] {
  const chosen = Object.entries(filters ?? {}).filter(([, options]) => options.length > 0);
  const passing = chosen.length
    ? plans.filter((plan) => chosen.every(([name, options]) => filterByKey(name, plan, options)))
    : plans;
  return searchRechargePlans(searchText, passing);
}

/** Finds plans whose description or price contains the text. Spaces and case don't matter. */
function searchRechargePlans(
  searchText: string,
  plans: readonly RechargePlanCard[],
): readonly RechargePlanCard[] {
  const query = compact(searchText);
  return query
    ? plans.filter(({ rechargePlanDetail }) => {
        const { description, amountDetail } = rechargePlanDetail ?? {};
        return [description, amountDetail?.valueText].some((text) =>
          compact(text ?? '').includes(query),
        );
      })
    : plans;
}

const compact = (text: unknown) => String(text).replace(/\s+/g, '').toLowerCase();

/** The detail of a plan that the options of each filter are compared with. */
const filteredDetails: Readonly<Record<string, keyof RechargePlanDetail & `${string}Detail`>> = {
  Amount: 'amountDetail',
  Validity: 'validityDetail',
  Data: 'dataDetail',
  Talktime: 'talktimeDetail',
};

function filterByKey(
  name: string,
  { rechargePlanDetail }: RechargePlanCard,
  options: readonly RangeFilterOption[],
): boolean {
  const detail = ownEntry(filteredDetails, name);
  return isFilterWithinRange(options, detail && rechargePlanDetail?.[detail]?.value);
}

/** A plan without the value, or with the value 0, is in no range. */
function isFilterWithinRange(options: readonly RangeFilterOption[], value?: number): boolean {
  return (
    Boolean(value) &&
    options.some(
      ({ minRange, maxRange }) =>
        Number(value) >= (minRange ?? -Infinity) && Number(value) <= (maxRange ?? Infinity),
    )
  );
}

/** Shortens "1.00 GB/day" to "1 GB/day". */
export const formatPackData = (text = ''): string => text.replace(/(\d)\.00(?!\d)(?=\s*\w)/g, '$1');

/** Whether the plan is no longer sold. Such plans are listed only in a search by text. */
export const isDiscontinued = ({ tags }: RechargePlanCard): boolean =>
  listOf(tags).includes('DISCONTINUED');
