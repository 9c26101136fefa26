import type { WidgetProps } from '@/network/wire/widget';

/** Days of which the server makes a document. */
export function TesselCalendar(_props: WidgetProps<object>) {
  return null;
}
