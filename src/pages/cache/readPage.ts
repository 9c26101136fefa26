/*
 * Looks up a page's copy in two steps: memory answers synchronously, the database only through a
 * promise. A stored copy passes through the memory map on its way out, so the next read finds it
 * there.
 */
import { currentState } from '@/platform/store/storeRef';
import { entryOfRow } from './entryOfRow';
import type { PageCacheEntry } from './PageCacheEntry';
import { PageCacheMap } from './PageCacheMap';
import { watchForReset } from './watchForReset';

/** The copy that can be shown in this very turn. */
export function readPageFromMemory(path: string): PageCacheEntry | undefined {
  return readHomepage(path) ?? PageCacheMap.read(path) ?? undefined;
}

/** For a path that memory doesn't hold. */
export async function readStoredPage(path: string): Promise<PageCacheEntry | undefined> {
  // Must come before the first await, or a sign-out during the import or the query would go
  // unseen.
  const wasReset = watchForReset();
  const { PageRepository } = await import('./PageRepository');
  const [row] = await PageRepository.readFromDB(path);
  const stored = row && entryOfRow(row);
  // May return a newer copy that reached memory during the query.
  return stored && !wasReset() ? PageCacheMap.takeStored(stored) : undefined;
}

function readHomepage(path: string): PageCacheEntry | undefined {
  const held = path === '/homepage' ? currentState()?.homepageCache : undefined;
  return held?.page && held.updatedAt
    ? {
        updatedAt: held.updatedAt,
        url: path,
        hardTtl: held.hardTtl ?? 0,
        softTtl: held.softTtl ?? 0,
        backTtl: held.backTtl ?? 0,
        data: held.page,
      }
    : undefined;
}
