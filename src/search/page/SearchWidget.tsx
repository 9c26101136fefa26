import type { SearchWidgetData } from '@/network/wire/search';
import type { WidgetProps } from '@/network/wire/widget';

/** Looks like the field of a search, and opens its screen. */
export function SearchWidget(_props: WidgetProps<SearchWidgetData>) {
  return null;
}
