import type { StepperWidgetData } from '@/network/wire/progress';
import type { WidgetProps } from '@/network/wire/widget';

export function StepperWidget(_props: WidgetProps<StepperWidgetData>) {
  return null;
}
