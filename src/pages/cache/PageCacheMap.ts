import { unawaited } from '@/platform/async/unawaited';
import { fetchPreCacheEnabled } from '@/platform/remoteConfig/getters';
import { entryOfRow } from './entryOfRow';
import type { PageCacheEntry } from './PageCacheEntry';
import { watchForReset } from './watchForReset';

const pageCacheMap = new Map<string, PageCacheEntry>();

/** The cached pages in memory, by path. */
export const PageCacheMap = {
  pageCacheMap: pageCacheMap as ReadonlyMap<string, PageCacheEntry>,

  read(path: string): PageCacheEntry | null {
    return pageCacheMap.get(path) ?? null;
  },
  write(entry: PageCacheEntry): void {
    pageCacheMap.set(entry.url, entry);
  },
  /** Takes in a stored copy, unless a newer one has come meanwhile. Returns the one that stays. */
  takeStored(stored: PageCacheEntry): PageCacheEntry {
    const held = pageCacheMap.get(stored.url);
    if (held && held.updatedAt >= stored.updatedAt) {
      return held;
    }
    pageCacheMap.set(stored.url, stored);
    return stored;
  },
  delete(path: string): void {
    pageCacheMap.delete(path);
  },
  resetCacheMap(): void {
    pageCacheMap.clear();
  },

  /** Starts to fill the memory with all stored pages, ahead of their use. */
  syncDBWithCache(): Promise<void> {
    if (fetchPreCacheEnabled()) {
      unawaited(takeAllStored);
    }
    return Promise.resolve();
  },
};

async function takeAllStored(): Promise<void> {
  const wasReset = watchForReset();
  const { PageRepository } = await import('./PageRepository');
  const rows = await PageRepository.getAllPagesData();
  if (!wasReset()) {
    rows.flatMap((row) => entryOfRow(row) ?? []).forEach((entry) => PageCacheMap.takeStored(entry));
  }
}
