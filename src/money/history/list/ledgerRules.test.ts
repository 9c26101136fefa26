import type { SyncState } from '../sync/syncState';
import type { HistoryRow } from './HistoryRow';
import { isOlderWanted, viewOf, type FoundPayments, type LowestInView } from './ledgerRules';

const row = (epochTimestamp: number): HistoryRow => ({ id: `T${epochTimestamp}`, epochTimestamp });
const rows = [row(9), row(5), row(2)];
const unknown: SyncState = { from: undefined, end: 'UNKNOWN', hasAnswered: false, isStuck: false };

test.each<[string, Partial<SyncState>, LowestInView, boolean, boolean]>([
  // The columns: what the phone has from the server, what is in view, whether the table contains
  // more, and whether older payments are wanted.
  ['the end of all that is stored', { from: 2 }, 'END', false, true],
  ['the end of what has been read', { from: 2 }, 'END', true, false],
  ['the top', { from: 2 }, row(9), false, false],
  ['no row', { from: 2 }, undefined, false, false],
  ['a row below missing payments', { from: 5 }, row(2), true, true],
  ['the end of what has been read, below missing payments', { from: 5 }, 'END', true, true],
  ['the end, and the server has no more', { from: 2, end: 2 }, 'END', false, false],
  ['the end, after a reset of the ledger', { from: 5, end: 2 }, 'END', false, true],
  ['the end, and the newest have yet to come', { from: undefined }, 'END', false, false],
  ['the end, after the very first payment', { from: 2, end: undefined }, 'END', false, true],
])(
  'older payments are fetched only if needed (in view: %s)',
  (_, synced, lowest, hasMoreStored, isWanted) => {
    const state = { ...unknown, hasAnswered: true, ...synced };
    expect(isOlderWanted(viewOf({ rows, hasMoreStored }, state), lowest, state)).toBe(isWanted);
  },
);

test.each<[string, Partial<SyncState>, Partial<FoundPayments>, LowestInView, boolean, boolean]>([
  // The columns: what the phone has, what the search has found, what is in view, whether older
  // payments are wanted, and whether the screen shows that the search continues.
  ['nothing', { from: 5 }, {}, undefined, true, true],
  ['nothing before the newest have come', {}, {}, undefined, false, true],
  ['nothing, and the server has no more', { from: 5, end: 5 }, {}, undefined, false, false],
  [
    'nothing, and the last request has failed',
    { from: 5, isStuck: true },
    {},
    undefined,
    true,
    false,
  ],
  [
    'nothing in a period that the phone has completely',
    { from: 5 },
    { since: 6 },
    undefined,
    false,
    false,
  ],
  [
    'nothing in a period that the phone has in part',
    { from: 5 },
    { since: 4 },
    undefined,
    true,
    true,
  ],
  ['a screen full', { from: 5 }, { rows: [row(9), row(8)] }, row(9), false, true],
  ['a few', { from: 5 }, { rows: [row(9)] }, 'END', true, true],
])(
  'older payments are fetched only if needed (found by a search: %s)',
  (_, synced, found, lowest, isWanted, canFindMore) => {
    const state = { ...unknown, ...synced };
    const search = { rows: [], hasMoreStored: false, ...found };
    const view = viewOf({ rows, hasMoreStored: true }, state, undefined, search);
    expect(isOlderWanted(view, lowest, state, search)).toBe(isWanted);
    expect(view.canFindMore).toBe(canFindMore);
  },
);

test.each<[string, Partial<SyncState>, string | undefined, boolean]>([
  ['the server has not answered', {}, undefined, false],
  ['the server may have older ones', { hasAnswered: true, from: 5 }, undefined, false],
  ['the server has none', { hasAnswered: true, end: undefined }, undefined, true],
  ['recharges may be among the older ones', { hasAnswered: true, from: 5 }, 'BILLS', true],
  ['the server has not answered about recharges', { from: 5 }, 'BILLS', false],
])(
  'the server decides whether an empty table means an empty history: %s',
  (_, synced, source, isEmpty) => {
    const state = { ...unknown, ...synced };
    const nothing = { rows: [], hasMoreStored: false };
    expect(viewOf(nothing, state, source)).toMatchObject({ isEmpty });
    expect(viewOf({ ...nothing, hasMoreStored: true }, state, source).isEmpty).toBe(false);
    expect(isOlderWanted(viewOf(nothing, state, source), undefined, state)).toBe(
      synced.from !== undefined,
    );
  },
);
