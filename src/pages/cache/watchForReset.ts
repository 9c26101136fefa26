import { currentState } from '@/platform/store/storeRef';

/**
 * Starts to watch for the user's leaving: the returned function tells whether the page cache was
 * emptied since. What was asked for on behalf of one user must not reach the next one.
 */
export function watchForReset(): () => boolean {
  const resets = () => currentState()?.homepageCache.resets;
  const before = resets();
  return () => resets() !== before;
}
