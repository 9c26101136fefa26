import type { CreditScoreData } from '@/network/wire/progress';
import type { WidgetProps } from '@/network/wire/widget';

export function CreditScore(_props: WidgetProps<CreditScoreData>) {
  return null;
}
