import type { AnimatedProgressBarData } from '@/network/wire/carousel';
import type { WidgetProps } from '@/network/wire/widget';

export function AnimatedProgressBarWidget(_props: WidgetProps<AnimatedProgressBarData>) {
  return null;
}
