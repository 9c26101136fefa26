import type { PageSource } from '../../answers/sources.ts';
import { calendarPage, download } from '../statement.ts';

/** A button for every way in which the download of a statement can succeed or fail. */
export const sampleStatement: PageSource = {
  open: true,
  answer: () =>
    // Without `maxValue`, the app itself decides on which day the calendar ends.
    calendarPage(
      { pn: 'DevStatement', pgid: 'dev_statement' },
      {
        buttonList: [
          download('Download', 'PDF'),
          download('Download and stay', 'PDF', { stay: true }),
          download('Slow file', 'SLOW'),
          download('Empty file', 'EMPTY'),
          download('No file', 'JSON'),
          download('Refused file', 'REFUSED'),
        ],
      },
    ),
};
