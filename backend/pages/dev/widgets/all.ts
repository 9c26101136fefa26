import type { PageResponse } from '@/network/wire/page';
import type { UserVisit } from '../../../answers/sources.ts';
import { page, slot, widget } from '../../../builders/page.ts';
import type { Samples, WidgetEntry } from '../../../builders/samples.ts';
import { titleSlot } from '../../../builders/widgets.ts';
import { announcement, permissionList } from './phone.ts';
import { score } from './progress.ts';

const WEEK = 7 * 24 * 60 * 60_000;
const ROUNDS = 3;

/**
 * Samples for widgets whose usual ones would open another page, fetch this page again or change
 * with every fetch.
 */
const stillSamples: Readonly<Record<string, (visit: UserVisit) => Samples>> = {
  PERMISSIONS_WIDGET: ({ origin }) => ({ 'As usual': permissionList(origin) }),
  PRODUCT_ANNOUNCEMENT: ({ origin }) => ({
    'As usual': announcement(origin, Date.now() + WEEK, WEEK),
  }),
  CREDIT_SCORE: () => ({ 'As usual': score(750) }),
};

/**
 * A page with three widgets of each type, taken from different entries if the type has several.
 * `npm run bench` times this page.
 */
export function allWidgets(entries: readonly WidgetEntry[], visit: UserVisit): PageResponse {
  const byType = Object.entries(Object.groupBy(entries, ({ type }) => type));
  const slots = Array.from({ length: ROUNDS }, (_, round) =>
    byType.map(([type, members = []]) => {
      const { samples, options } = members[round % members.length]!;
      const { 'As usual': data } = (stillSamples[type] ?? samples)(visit);
      return slot(`${type} ${round}`, widget(type, data), options.layoutParams);
    }),
  );
  return page(
    { pn: 'DevAllWidgets', pgid: 'dev_all_widgets' },
    [titleSlot('All widgets'), ...slots.flat()],
    { pageTitle: 'All widgets' },
  );
}
