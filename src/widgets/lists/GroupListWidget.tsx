import type { GroupListWidgetData } from '@/network/wire/list';
import type { WidgetProps } from '@/network/wire/widget';

export function GroupListWidget(_props: WidgetProps<GroupListWidgetData>) {
  return null;
}
