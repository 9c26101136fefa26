import type { LinkUPIAccountsData } from '@/network/wire/list';
import type { WidgetProps } from '@/network/wire/widget';

export function LinkUPIAccounts(_props: WidgetProps<LinkUPIAccountsData>) {
  return null;
}
