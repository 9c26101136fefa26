import { unawaited } from '@/platform/async/unawaited';
import { PageCacheMap } from './PageCacheMap';

/** Drops the copy of a path from memory at once and from the database soon. */
export function deletePage(path: string): void {
  PageCacheMap.delete(path);
  unawaited(async () => (await import('./PageRepository')).PageRepository.invalidatePage(path));
}
