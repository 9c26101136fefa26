import type { ComponentType } from 'react';
import type { Slot } from '@/network/wire/Slot';
import { sameText } from '@/platform/text/sameText';
import { lazyView } from '@/platform/view/lazyView';
import { WidgetSlot } from './WidgetSlot';

export const SlotType = sameText('LOGICAL', 'WIDGET', 'TABS', 'TAB_WIDGET', 'TABS_SLOT');
export type SlotType = keyof typeof SlotType;

export interface SlotViewProps {
  slot: Slot;
  /** Epoch milliseconds of the page copy on screen. */
  lastUpdatedAt?: number;
}

/** Few pages have tabs: the others never load their code. */
const TabsSlot = lazyView<SlotViewProps>(async () => (await import('./TabsSlot')).TabsSlot);

/** The view of a slot. Kinds that only group others are drawn for the tabs that they may have. */
export function SlotMapper(slot: Slot): ComponentType<SlotViewProps> {
  return slot.slotType === SlotType.WIDGET ? WidgetSlot : TabsSlot;
}
