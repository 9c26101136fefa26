import type { SlotLayoutParams } from '@/network/wire/page';
import type { SearchWidgetData } from '@/network/wire/search';

interface Props {
  widgetData: SearchWidgetData;
  layoutParams?: SlotLayoutParams;
}

/** Finds somebody among the phone's contacts, and whom the server knows beside them. */
export function ContactSearchPage(_props: Props) {
  return null;
}
