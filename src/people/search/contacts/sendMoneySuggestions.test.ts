import type { SearchDataProvider, SearchResultCard } from '@/network/wire/search';
import { chooseSuggestions } from './sendMoneySuggestions';

const card = (text: string): SearchResultCard => ({ title: { value: { text } } });
const cards = [card('Self pay'), card('Naina')];
const open: SearchDataProvider = { type: 'CLIENT_CONTACT_PREFETCHED', searchValues: cards };
const fixed: SearchDataProvider = { type: 'PRE_FETCHED', searchValues: [card('Om')] };
const recent = ['1', '2', '3'].map((mobile) => ({
  mobile,
  vpa: '',
  digest: '',
  dataSyncStatus: true,
  lastUpdatedAt: 0,
  softTTL: 0,
  hardTTL: 0,
}));

test.each([
  ['nobody was paid', [open], 0, { minCount: 0, maxCount: 20 }, ['Self pay', 'Naina'], 0],
  ['too few were paid', [open], 2, { minCount: 3, maxCount: 20 }, ['Self pay', 'Naina'], 0],
  ['more than enough were', [open], 3, { minCount: 3, maxCount: 2 }, ['Self pay', '3', '2'], 2],
  ['the page has no cards', [{ ...open, searchValues: [] }], 1, undefined, ['1'], 1],
  ['the page names them', [open, fixed], 3, undefined, ['Om'], 0],
  ['the page wants none', [], 3, undefined, undefined, undefined],
])('suggested when %s', (_, providers, paid, counts, titles, ownCards) => {
  const chosen = chooseSuggestions(
    providers,
    recent.slice(0, paid),
    counts ?? { minCount: 1, maxCount: 20 },
  );
  expect(chosen?.cards.map(({ title }) => title?.value?.text)).toEqual(titles);
  expect(chosen?.ownCards).toBe(ownCards);
});
