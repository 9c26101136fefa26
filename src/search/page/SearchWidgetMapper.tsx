import type { SearchWidgetData } from '@/network/wire/search';
import type { WidgetProps } from '@/network/wire/widget';
import { lazyView } from '@/platform/ui/lazyView';
import { SearchPageWidget } from './SearchPageWidget';

const ContactSearchPage = lazyView(
  async () => (await import('../contacts/ContactSearchPage')).ContactSearchPage,
);

/** The search itself: of contacts, or of what the server has sent. */
export function SearchWidgetMapper({
  widgetData,
  dataId,
  layoutParams = {},
}: WidgetProps<SearchWidgetData>) {
  const { dataProviderType } = widgetData;
  return dataProviderType === 'CONTACTS' || dataProviderType === 'CLIENT_CONTACT_WHITELIST' ? (
    <ContactSearchPage widgetData={widgetData} layoutParams={layoutParams} />
  ) : (
    <SearchPageWidget widgetData={widgetData} dataId={dataId} />
  );
}
