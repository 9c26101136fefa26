import type {
  RangeFilterOption,
  RechargeFilterState,
  RechargePlanCard,
  RechargePlanDetail,
} from '@/network/wire/recharge';
import { listOf, ownEntry } from '@/platform/json';

/** The plans that pass every filter and match the text, in their order. */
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

/** Those whose description or price holds the text, spaces aside. */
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

/** What the options of each filter are compared with. */
const filteredFigures: Readonly<Record<string, keyof RechargePlanDetail & `${string}Detail`>> = {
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
  const figure = ownEntry(filteredFigures, name);
  return isFilterWithinRange(options, figure && rechargePlanDetail?.[figure]?.value);
}

/** A plan without the figure, or with 0 of it, is in no range. */
function isFilterWithinRange(options: readonly RangeFilterOption[], value?: number): boolean {
  return (
    Boolean(value) &&
    options.some(
      ({ minRange, maxRange }) =>
        Number(value) >= (minRange ?? -Infinity) && Number(value) <= (maxRange ?? Infinity),
    )
  );
}

/** "1.00 GB/day" as "1 GB/day". */
export const formatPackData = (text = ''): string => text.replace(/(\d)\.00(?!\d)(?=\s*\w)/g, '$1');

/** A tag of a plan that can't be bought any more: it is listed only where a text has found it. */
export const isDiscontinued = ({ tags }: RechargePlanCard): boolean =>
  listOf(tags).includes('DISCONTINUED');
