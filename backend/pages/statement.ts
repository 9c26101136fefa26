import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import type { DateRangeData } from '@/network/wire/widget';
import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { isoDayOf } from '../builders/day.ts';
import { alwaysFetched, page, slot, widget } from '../builders/page.ts';
import { button } from '../builders/widgets.ts';

export const STATEMENT_PAGE = '/txn/statement';

/** The user selects the days whose payments the statement lists. */
export const statement: PageSource = {
  answer: () =>
    calendarPage(
      { pn: 'Statement', pgid: 'statement' },
      { maxValue: isoDayOf(Date.now()), buttonList: [download('Download', 'PDF')] },
    ),
};

export function calendarPage(
  name: Parameters<typeof page>[0],
  days: Omit<DateRangeData, 'minValue'>,
) {
  const data: DateRangeData = { minValue: '2025-01-01', ...days };
  return page(name, [slot('calendar', widget('DATE_RANGE_PICKER', data))], {
    pageTitle: 'Statement',
    // A copy may end with yesterday, but an open calendar must stay while a new one is fetched.
    ...alwaysFetched,
  });
}

/** The file that the download brings, or the way in which it fails. */
export type StatementFile = 'PDF' | 'SLOW' | 'EMPTY' | 'JSON' | 'REFUSED';

export function download(
  title: string,
  file: StatementFile,
  params: { stay?: true } = {},
): RenderableComponent<ButtonValue> {
  return button(title, action('DEV__STATEMENT', { params: { file, ...params } }));
}
