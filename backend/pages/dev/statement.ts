import type { PageSource } from '../../answers/sources.ts';
import { calendarPage, download } from '../statement.ts';

/** A button for every way in which the download of a statement can succeed or fail. */
export const sampleStatement: PageSource = {
  open: true,
  answer: () =>
    calendarPage({ pn: 'DevStatement', pgid: 'dev_statement' }, [
      download('Download', 'PDF'),
      download('Download and stay', 'PDF', { stay: true }),
      download('Slow file', 'SLOW'),
      download('Empty file', 'EMPTY'),
      download('No file', 'JSON'),
      download('Refused file', 'REFUSED'),
    ]),
};
