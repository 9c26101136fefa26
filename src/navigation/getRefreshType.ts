import type { RefreshType } from '@/network/wire/pageRoute';

const refreshTypes = new Map<unknown, RefreshType>([
  [true, 'SOFT_REFRESH'],
  [false, 'NO_REFRESH'],
  ['HARD_REFRESH', 'HARD_REFRESH'],
  ['SOFT_REFRESH', 'SOFT_REFRESH'],
  ['NO_REFRESH', 'NO_REFRESH'],
]);

/** How to refresh a page, from the flag or the text that callers and server give for it. */
export function getRefreshType(value: unknown): RefreshType | undefined {
  return refreshTypes.get(value);
}
