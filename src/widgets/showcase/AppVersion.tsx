import type { WidgetProps } from '@/network/wire/widget';

export function AppVersion(_props: WidgetProps<unknown>) {
  return null;
}
