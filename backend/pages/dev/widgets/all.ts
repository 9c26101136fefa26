import type { PageResponse } from '@/network/wire/page';
import type { UserVisit } from '../../../answers/sources.ts';
import { page, slot, widget } from '../../../builders/page.ts';
import type { Samples, WidgetEntry } from '../../../builders/samples.ts';
import { titleSlot } from '../../../builders/widgets.ts';
import { announcement, permissionList } from './phone.ts';
import { score } from './progress.ts';

const WEEK = 7 * 24 * 60 * 60_000;
const ROUNDS = 3;

/** In place of samples that would lead on, fetch the page again or change with it. */
const still: Readonly<Record<string, (visit: UserVisit) => Samples>> = {
  PERMISSIONS_WIDGET: ({ origin }) => ({ 'As usual': permissionList(origin) }),
  PRODUCT_ANNOUNCEMENT: ({ origin }) => ({
    'As usual': announcement(origin, Date.now() + WEEK, WEEK),
  }),
  CREDIT_SCORE: () => ({ 'As usual': score(750) }),
};

/** Each type three times, each time by another entry if there are several: `npm run bench` times it. */
export function allWidgets(entries: readonly WidgetEntry[], visit: UserVisit): PageResponse {
  const byType = Object.entries(Object.groupBy(entries, ({ type }) => type));
  const slots = Array.from({ length: ROUNDS }, (_, round) =>
    byType.map(([type, members = []]) => {
      const { samples, options } = members[round % members.length]!;
      const { 'As usual': data } = (still[type] ?? samples)(visit);
      return slot(`${type} ${round}`, widget(type, data), options.layoutParams);
    }),
  );
  return page(
    { pn: 'DevAllWidgets', pgid: 'dev_all_widgets' },
    [titleSlot('All widgets'), ...slots.flat()],
    { pageTitle: 'All widgets' },
  );
}
