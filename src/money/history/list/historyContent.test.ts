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
  readOn: () => undefined,
  put: () => undefined,
  follow: () => () => undefined,
});

test.each<[string, Partial<LedgerView>, HistoryResults | undefined, object]>([
  ['all payments', {}, undefined, { items: listed, foot: 'FOOTER' }],
  ['others stored', { hasMoreStored: true }, undefined, { items: listed, foot: 'LOADER' }],
  ['others at the server', { hasMoreAtServer: true }, undefined, { items: listed, foot: 'LOADER' }],
  ['nothing yet', { rows: [] }, undefined, { items: [], instead: 'SPINNER' }],
  ['no payments', { rows: [], isEmpty: true }, undefined, { items: [], instead: 'NO_PAYMENTS' }],
  ['results', {}, found([older]), { items: [older] }],
  [
    'results, and maybe more',
    { canFindMore: true },
    found([older]),
    { items: [older], foot: 'LOADER' },
  ],
  ['no result', {}, found([]), { items: [], instead: 'NO_RESULT' }],
  ['no result yet', { canFindMore: true }, found([]), { items: [], instead: 'SPINNER' }],
])('%s', (_, view, results, content) => {
  expect(historyContent({ ...ledger, ...view }, results)).toEqual(content);
});
