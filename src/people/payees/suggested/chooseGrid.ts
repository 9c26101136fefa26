import type { CardSummaryListData } from '@/network/wire/widget';
import type { SuggestedCountConfig } from '@/platform/remoteConfig/defaults';
import type { RecentPayeeEntry } from '../RecentPayeesSlice';

/**
 * The people in the grid on the home page: the user's payees, the server's suggestions or nobody.
 */
export type GridChoice = readonly RecentPayeeEntry[] | 'SERVER' | 'NOBODY';

/** `recent` starts with the oldest payee, while the result starts with the newest. */
export function chooseGrid(
  recent: readonly RecentPayeeEntry[],
  { renderableComponents }: CardSummaryListData,
  { minCount, maxCount }: SuggestedCountConfig,
): GridChoice {
  if (recent.length > 0 && recent.length >= Math.min(minCount, maxCount)) {
    return [...recent].reverse().slice(0, maxCount);
  }
  return renderableComponents ? 'SERVER' : 'NOBODY';
}
