import type { RefreshType } from '@/network/wire/pageRoute';

const refreshTypes = new Map<unknown, RefreshType>([
  [true, 'SOFT_REFRESH'],
  [false, 'NO_REFRESH'],
  ['HARD_REFRESH', 'HARD_REFRESH'],
  ['SOFT_REFRESH', 'SOFT_REFRESH'],
  ['NO_REFRESH', 'NO_REFRESH'],
]);

/** Reads how to refresh a page. Callers and the server give either a boolean or a text. */
export function getRefreshType(value: unknown): RefreshType | undefined {
  return refreshTypes.get(value);
}
