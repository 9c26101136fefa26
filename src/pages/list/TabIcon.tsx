import { TesselImageComponent } from '@/designsystem/image/TesselImageComponent';
import type { SlotTab } from '@/network/wire/Slot';

/** Tabs have a picture for both states or none. */
export function TabIcon({ tab, isCurrent }: { tab: SlotTab; isCurrent: boolean }) {
  const { icon, selectedIcon } = tab.tabValue ?? {};
  return icon && selectedIcon ? (
    <TesselImageComponent value={isCurrent ? selectedIcon : icon} />
  ) : null;
}
