import type { SlotLayoutParams } from '@/network/wire/LayoutParams';
import type { Slot } from '@/network/wire/Slot';
import type { Widget } from '@/network/wire/Widget';
import { version } from './version.ts';

/** A place for one widget; `elementId` tells it from the others of its page. */
export function slot(
  elementId: string,
  widget: Widget,
  layoutParams: SlotLayoutParams = { padding: '8px 20px' },
): Slot {
  return { slotType: 'WIDGET', elementId, dataId: version(widget), layoutParams, widget };
}
