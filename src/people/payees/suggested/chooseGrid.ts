import type { CardSummaryListData } from '@/network/wire/widget';
import type { SuggestedCountConfig } from '@/platform/remoteConfig/defaults';
import type { RecentPayeeEntry } from '../RecentPayeesSlice';

/** Who stands in the home grid: the user's own payees, or the people whom the server names. */
export type GridChoice = readonly RecentPayeeEntry[] | 'SERVER' | 'NOBODY';

/** Takes the payees with the oldest first, and gives them with the newest first. */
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
