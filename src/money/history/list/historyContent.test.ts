import type { HistoryResults } from '../page/historySearch';
import { historyContent } from './historyContent';
import type { LedgerView } from './ledgerList';

const newer = { id: 'b', epochTimestamp: Date.parse('2026-12-24') } as LedgerView['rows'][number];
const older = { ...newer, id: 'a', epochTimestamp: Date.parse('2026-11-30') };
const rows = [newer, older];
const listed = [{ title: "December '26" }, newer, { title: "November '26" }, older];

const ledger: LedgerView = {
  rows,
  hasMoreStored: false,
  hasMoreAtServer: false,
  isEmpty: false,
  canFindMore: false,
};
const found = (those: typeof rows): HistoryResults => ({
  id: 1,
  rows: those,
  isEmpty: those.length === 0,
  hasMoreStored: true,
  readMore: () => undefined,
  put: () => undefined,
  follow: () => () => undefined,
});

test.each<
  [string, Partial<LedgerView> & { isOnline?: boolean }, HistoryResults | undefined, object]
>([
  ['a complete history', {}, undefined, { items: listed, foot: 'FOOTER' }],
  [
    'a history with more in the table',
    { hasMoreStored: true },
    undefined,
    { items: listed, foot: 'LOADER' },
  ],
  [
    'a history with more at the server',
    { hasMoreAtServer: true },
    undefined,
    { items: listed, foot: 'LOADER' },
  ],
  [
    'a history with more at the server, but without a network',
    { hasMoreAtServer: true, isOnline: false },
    undefined,
    { items: listed, foot: 'FOOTER' },
  ],
  [
    'a history that is still loading',
    { rows: [] },
    undefined,
    { items: [], placeholder: 'SPINNER' },
  ],
  [
    'an empty history',
    { rows: [], isEmpty: true },
    undefined,
    { items: [], placeholder: 'NO_PAYMENTS' },
  ],
  ['a finished search', {}, found([older]), { items: [older] }],
  [
    'a search that may find more',
    { canFindMore: true },
    found([older]),
    { items: [older], foot: 'LOADER' },
  ],
  ['a search without results', {}, found([]), { items: [], placeholder: 'NO_RESULT' }],
  [
    'a search without results so far',
    { canFindMore: true },
    found([]),
    { items: [], placeholder: 'SPINNER' },
  ],
])(
  '%s shows the right rows, placeholder and foot',
  (_, { isOnline = true, ...view }, results, content) => {
    expect(historyContent({ ...ledger, ...view }, isOnline, results)).toEqual(content);
  },
);
