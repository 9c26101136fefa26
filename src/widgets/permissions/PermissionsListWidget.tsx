import type { PermissionsListData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';

export function PermissionsListWidget(_props: WidgetProps<PermissionsListData>) {
  return null;
}
