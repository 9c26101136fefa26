/*
 * Checks which cards are suggested, and how many of them are recent payees, for different
 * providers, numbers of people paid and limits.
 */
import type { SearchDataProvider, SearchResultCard } from '@/network/wire/search';
import { chooseSuggestions } from './sendMoneySuggestions';

const card = (text: string): SearchResultCard => ({ title: { value: { text } } });
const cards = [card('Self pay'), card('Naina')];
const changeable: SearchDataProvider = { type: 'CLIENT_CONTACT_PREFETCHED', searchValues: cards };
const fixed: SearchDataProvider = { type: 'PRE_FETCHED', searchValues: [card('Om')] };
/**
 * The list runs from the person paid longest ago, "1", to the latest, "3". Each case takes its
 * first entries.
 */
const recent = ['1', '2', '3'].map((mobile) => ({
  mobile,
  vpa: '',
  digest: '',
  dataSyncStatus: true,
  lastUpdatedAt: 0,
  softTTL: 0,
  hardTTL: 0,
}));

// After its title, each case gives the providers, how many people were paid, the limits, the
// expected card titles and the expected count of recent people. With a maximum of 2, the three
// people are turned round to 3, 2, 1 and cut to 3, 2. The server's first card does not count
// towards that maximum.
test.each([
  [
    'the server’s cards are suggested if the user has paid nobody',
    [changeable],
    0,
    { minCount: 0, maxCount: 20 },
    ['Self pay', 'Naina'],
    0,
  ],
  [
    'the server’s cards are suggested if the user has paid too few people',
    [changeable],
    2,
    { minCount: 3, maxCount: 20 },
    ['Self pay', 'Naina'],
    0,
  ],
  [
    'the people paid last follow the server’s first card',
    [changeable],
    3,
    { minCount: 3, maxCount: 2 },
    ['Self pay', '3', '2'],
    2,
  ],
  [
    'the people paid last are suggested alone if the server sends no cards',
    [{ ...changeable, searchValues: [] }],
    1,
    undefined,
    ['1'],
    1,
  ],
  [
    'only the people of the page are suggested if it has a fixed list',
    [changeable, fixed],
    3,
    undefined,
    ['Om'],
    0,
  ],
  ['a page without a provider for suggestions has none', [], 3, undefined, undefined, undefined],
])('%s', (_, providers, paid, counts, titles, recentCount) => {
  // Cases without limits of their own need one paid person and allow twenty.
  const chosen = chooseSuggestions(
    providers,
    recent.slice(0, paid),
    counts ?? { minCount: 1, maxCount: 20 },
  );
  expect(chosen?.cards.map(({ title }) => title?.value?.text)).toEqual(titles);
  expect(chosen?.recentCount).toBe(recentCount);
});
