import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SearchWidgetData } from '@/network/wire/search';
import type { WidgetProps } from '@/network/wire/widget';
import { NAVBAR_H, windowHeight } from '@/platform/system/windowSize';
import { lazyView } from '@/platform/ui/lazyView';
import { NestedPageContext } from '@/serverPages/pages/list/PageList';
import { SearchPageWidget } from './SearchPageWidget';

const ContactSearchPage = lazyView(
  async () => (await import('../contacts/ContactSearchPage')).ContactSearchPage,
);

/** The search itself, which is over contacts or over cards of the server. */
export function SearchWidgetMapper({
  widgetData,
  layoutParams = {},
}: WidgetProps<SearchWidgetData>) {
  const { dataProviderType } = widgetData;
  const isInPage = use(NestedPageContext);
  return dataProviderType === 'CONTACTS' || dataProviderType === 'CLIENT_CONTACT_WHITELIST' ? (
    <View style={isInPage ? styles.inPage : styles.filling}>
      <ContactSearchPage widgetData={widgetData} layoutParams={layoutParams} />
    </View>
  ) : (
    <SearchPageWidget widgetData={widgetData} />
  );
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  // Without a fixed height, the page would grow with the list, and all contacts would be drawn at
  // once. The rest of the window is for the header of the page.
  inPage: { height: windowHeight - 2 * NAVBAR_H },
});
