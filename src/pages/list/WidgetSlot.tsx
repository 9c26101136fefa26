import type { SlotViewProps } from './SlotMapper';
import { WidgetContainer } from './WidgetContainer';

export function WidgetSlot({ slot, lastUpdatedAt }: SlotViewProps) {
  const { widget, dataId, layoutParams } = slot;
  return widget ? (
    <WidgetContainer
      widget={widget}
      dataId={dataId}
      layoutParams={layoutParams}
      lastUpdatedAt={lastUpdatedAt}
    />
  ) : null;
}
