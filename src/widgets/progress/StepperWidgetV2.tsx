import type { StepperWidgetV2Data } from '@/network/wire/progress';
import type { WidgetProps } from '@/network/wire/widget';

export function StepperWidgetV2(_props: WidgetProps<StepperWidgetV2Data>) {
  return null;
}
