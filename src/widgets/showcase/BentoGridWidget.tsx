import type { BentoGridData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';

export function BentoGridWidget(_props: WidgetProps<BentoGridData>) {
  return null;
}
