import type { SubmitButtonData } from '@/network/wire/form';
import type { WidgetProps } from '@/network/wire/widget';

/** A submit area that stands by itself. */
export function SubmitButtonWidget(_props: WidgetProps<{ submitButton?: SubmitButtonData }>) {
  return null;
}
