import type { Slot, SlotTab } from '@/network/wire/Slot';
import { TabChips } from './TabChips';
import { TabSegments } from './TabSegments';

export interface TabStripProps {
  tabs: readonly SlotTab[];
  currentTab: number;
  /** With the index of another tab than the current one. */
  onToggle: (index: number) => void;
}

/** The row of tabs, in the look that the server chooses. */
export function TabsViewTypeMapping({
  viewType,
  ...props
}: TabStripProps & Pick<Slot, 'viewType'>) {
  return viewType === 'SCROLL' ? <TabChips {...props} /> : <TabSegments {...props} />;
}
