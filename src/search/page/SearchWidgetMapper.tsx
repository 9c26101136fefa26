import type { SearchWidgetData } from '@/network/wire/search';
import type { WidgetProps } from '@/network/wire/widget';

/** The search itself: of contacts, or of what the server has sent. */
export function SearchWidgetMapper(_props: WidgetProps<SearchWidgetData>) {
  return null;
}
