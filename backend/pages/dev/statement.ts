import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import type { DateRangeData } from '@/network/wire/widget';
import type { PageSource } from '../../answers/sources.ts';
import { action } from '../../builders/action.ts';
import { page, slot, widget } from '../../builders/page.ts';
import { button } from '../../builders/widgets.ts';

export const STATEMENT_PAGE = '/dev/statement';

/** Asks for the days of a statement, and brings it in every way that it can come or fail. */
export const statement: PageSource = {
  open: true,
  answer: () => {
    const data: DateRangeData = {
      minValue: '2025-01-01',
      buttonList: [
        download('Download', 'PDF'),
        download('Download and stay', 'PDF', { stay: true }),
        download('Slow file', 'SLOW'),
        download('Empty file', 'EMPTY'),
        download('No file', 'JSON'),
        download('Refused file', 'REFUSED'),
      ],
    };
    return page(
      { pn: 'DevStatement', pgid: 'dev_statement' },
      [slot('calendar', widget('DATE_RANGE_PICKER', data))],
      { pageTitle: 'Statement' },
    );
  },
};

/** What becomes of the file. */
export type StatementFile = 'PDF' | 'SLOW' | 'EMPTY' | 'JSON' | 'REFUSED';

function download(
  title: string,
  file: StatementFile,
  params: { stay?: true } = {},
): RenderableComponent<ButtonValue> {
  return button(title, action('DEV__STATEMENT', { params: { file, ...params } }));
}
