/*
 * Drives the history search against a fake of the stored payments, so that a test decides when
 * each read is answered or fails and in which order. Every search with text or filters starts one
 * read, which is added to a shared list, and the steps address the reads by their position in it.
 * The first tests play a sequence of steps and compare what is shown after each of them. The last
 * one checks which events are reported, and in which order.
 */
import { EventManager } from '@/platform/analytics/EventManager';
import type { StoredPayments, StoredPaymentsView } from '../list/storedPayments';
import { createHistorySearch } from './historySearch';

interface Read {
  /**
   * The ids are separated by spaces, and an empty string stands for a read without matches.
   */
  answer: (ids: string, hasMoreStored?: boolean) => void;
  fail: () => void;
}

/** The reads that have been started, in order. */
let mockReads: Read[] = [];

// Jest moves this call above the imports, so the factory may only use outer variables whose names
// start with "mock".
jest.mock('../list/storedPayments', () => ({
  createStoredPayments: ({ onFailure }: { onFailure: (error: unknown) => void }) => {
    // Before its first answer, a read has no rows but may have more stored. The search doesn't
    // take that for an empty result.
    let view: StoredPaymentsView = { rows: [], hasMoreStored: true };
    let listener = () => undefined as void;
    mockReads.push({
      answer: (ids, hasMoreStored = false) => {
        // Splitting an empty string gives one empty id, which is dropped here, so that '' leads to
        // no rows.
        view = { rows: ids.split(' ').flatMap((id) => (id ? { id } : [])), hasMoreStored } as never;
        listener();
      },
      // A failure only reaches the callback. The view stays as it was and the listener isn't
      // called.
      fail: () => onFailure(new Error('locked')),
    });
    return {
      getView: () => view,
      subscribe: (hear) => {
        listener = hear;
        return () => undefined;
      },
      readMore: () => undefined,
      put: () => undefined,
    } as Partial<StoredPayments>;
  },
}));

const success = { status: [{ id: 's', title: 'Success' }] };

type Search = ReturnType<typeof createHistorySearch>;

/**
 * A step that answers the 2nd read needs two earlier steps that started a search. Removing the
 * last text or filter starts none.
 */
const steps: Record<string, (search: Search) => void> = {
  'type m': ({ setText }) => setText('m'),
  'type me': ({ setText }) => setText('me'),
  'delete the text': ({ setText }) => setText(''),
  'apply a filter': ({ applyFilters }) => applyFilters(success),
  'tap its pill': ({ removePill }) => removePill('Success'),
  'leave the tab': ({ clear }) => clear(),
  'the 1st read finds a b': () => mockReads[0]!.answer('a b'),
  'the 1st read finds c too': () => mockReads[0]!.answer('a b c'),
  'the 1st read fails': () => mockReads[0]!.fail(),
  'the 2nd read finds b': () => mockReads[1]!.answer('b'),
  'the 2nd read finds nothing': () => mockReads[1]!.answer(''),
  'the 2nd read fails': () => mockReads[1]!.fail(),
  'the 3rd read finds d': () => mockReads[2]!.answer('d'),
};

/** Returns the ids of the results, "none" if there are none, or undefined for the whole history. */
function shown({ getView }: Search): string | undefined {
  const { results } = getView();
  // Without the check of isEmpty, an empty result would give '' instead of a word that stands out
  // in the tables.
  return results?.isEmpty ? 'none' : results?.rows.map(({ id }) => id).join(' ');
}

// Each step is paired with what is shown right after it. In the first case, "type me" keeps "a b",
// and the 1st read may still add c because its results are the ones shown. Once the 2nd read has
// answered with nothing, further answers of the 1st change nothing.
test.each<[string, [step: string, shown: string | undefined][]]>([
  [
    'the previous results stay until those for the new text have been read',
    [
      ['type m', undefined],
      ['the 1st read finds a b', 'a b'],
      ['type me', 'a b'],
      ['the 1st read finds c too', 'a b c'],
      ['the 2nd read finds nothing', 'none'],
      ['the 1st read finds a b', 'none'],
    ],
  ],
  [
    'late results for an earlier text are ignored',
    [
      ['type m', undefined],
      ['type me', undefined],
      ['the 1st read finds a b', undefined],
      ['the 2nd read finds b', 'b'],
      ['delete the text', undefined],
      ['the 2nd read finds b', undefined],
    ],
  ],
  [
    'text and filters are applied together',
    [
      ['apply a filter', undefined],
      ['the 1st read finds a b', 'a b'],
      ['type m', 'a b'],
      ['the 2nd read finds b', 'b'],
      ['tap its pill', 'b'],
      ['the 3rd read finds d', 'd'],
      ['leave the tab', undefined],
    ],
  ],
  [
    'a failed read keeps the previous results',
    [
      ['type m', undefined],
      ['the 1st read finds a b', 'a b'],
      ['type me', 'a b'],
      ['the 2nd read fails', 'a b'],
    ],
  ],
])('%s', (_, sequence) => {
  // The positions in the steps count from the start of each case.
  mockReads = [];
  const search = createHistorySearch();
  const seen = sequence.map(([step]) => {
    steps[step]!(search);
    return [step, shown(search)];
  });
  expect(seen).toEqual(sequence);
});

test('changes of the filters and failed reads are reported', () => {
  const report = jest.spyOn(EventManager, 'triggerGenericClientEvent');
  mockReads = [];
  const search = createHistorySearch('BILLS');
  search.applyFilters(success);
  mockReads[0]!.fail();
  // This leaves neither text nor filters, so no read is started, and the search for "me" below is
  // the 2nd read.
  search.removePill('Success');
  search.setText('me');
  mockReads[1]!.fail();
  search.clearFilters();
  // Without the source "BILLS", the same call is reported under another event name.
  createHistorySearch().applyFilters(success);

  const msg = expect.stringContaining('locked');
  // The title "Success" of the form becomes the status "SUCCESS" in the query.
  const filterQuery = JSON.stringify({ bankAndMaskNumberArray: [], status: ['SUCCESS'] });
  expect(report.mock.calls.map(([{ eventName, params }]) => [eventName, params])).toEqual([
    ['Recharge_History_Filter_Apply_Clicked', { cv: ['Success'] }],
    ['FILTER_QUERY_FAILED', { msg, filteredTiles: ['Success'], filterQuery }],
    ['FILTER_REMOVE', { cv: 'Success' }],
    ['FAILED_TO_HANDLE_SEARCH', { msg, searchValue: 'me' }],
    ['FILTER_CLEAR', undefined],
    ['FILTER_APPLY', { cv: ['Success'] }],
  ]);
});
