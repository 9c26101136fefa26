import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import type { DateRangeData } from '@/network/wire/widget';
import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { page, slot, widget } from '../builders/page.ts';
import { button } from '../builders/widgets.ts';

export const STATEMENT_PAGE = '/txn/statement';

/** The user selects the days whose payments the statement lists. */
export const statement: PageSource = {
  answer: () => calendarPage({ pn: 'Statement', pgid: 'statement' }, [download('Download', 'PDF')]),
};

export function calendarPage(
  name: Parameters<typeof page>[0],
  buttonList: RenderableComponent<ButtonValue>[],
) {
  const data: DateRangeData = { minValue: '2025-01-01', buttonList };
  return page(name, [slot('calendar', widget('DATE_RANGE_PICKER', data))], {
    pageTitle: 'Statement',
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
