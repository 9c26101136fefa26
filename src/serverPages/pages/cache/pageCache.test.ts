import { waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { setChance } from '@/platform/chance';
import { userSignedOut } from '@/session/session';
import { PageCacheMap, writePage, type PageCacheEntry } from './pageCache';
import { PageRepository } from './PageRepository';

beforeEach(async () => {
  PageCacheMap.resetCacheMap();
  await PageRepository.resetDB();
});

const entry = (url: string, updatedAt: number, more: Partial<PageCacheEntry> = {}) => ({
  url,
  updatedAt,
  hardTtl: 0,
  softTtl: 0,
  backTtl: 0,
  data: { slots: [] },
  ...more,
});

test('the cache keeps only the last copy of each path', async () => {
  const restore = setChance({ now: () => 7 });
  const pageData = { pageTTL: 5, pageNudges: { AUDIO: {} } };
  await writePage('/one', { pageData, dataSyncResponses: [] }, 'a=1', { b: [2] });
  await writePage('/one', { pageData }, '', undefined, true);
  restore();
  const last = entry('/one', 7, { softTtl: 5, data: { pageData, dataSyncResponses: [] } });
  expect(PageCacheMap.read('/one')).toEqual(last);
  await waitFor(async () => {
    expect(await PageRepository.getAllPagesData()).toEqual([
      { ...last, queryParams: null, requestContext: null, id: expect.any(String), dirty: false },
    ]);
  });
});

test('stored pages are loaded into memory, but never replace newer ones or return after a logout', async () => {
  await PageRepository.writePageToDB(entry('/old', 1, { queryParams: 'a=1' }), '/old');
  await PageRepository.writePageToDB(entry('/new', 1), '/new');
  await PageCacheMap.syncDBWithCache();
  PageCacheMap.write(entry('/new', 2));
  await waitFor(() => expect(PageCacheMap.read('/old')?.queryParams).toBe('a=1'));
  expect(PageCacheMap.read('/new')?.updatedAt).toBe(2);

  PageCacheMap.resetCacheMap();
  await PageCacheMap.syncDBWithCache();
  store.dispatch(userSignedOut());
  await PageRepository.getAllPagesData();
  expect(PageCacheMap.pageCacheMap.size).toBe(0);
});
