import type { CreditCardWidgetData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';

export function CreditCardWidget(_props: WidgetProps<CreditCardWidgetData>) {
  return null;
}
