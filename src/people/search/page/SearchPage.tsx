/*
 * Shows a search widget on a whole screen, inside the page's error boundary and above the
 * keyboard. The widget's data is taken from the first slot of the page, or from the route's
 * parameters if the page has no slots. Without data nothing is drawn.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { KeyboardAvoidingWrapper } from '@/designsystem/layout/safeArea';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { PageResponse, Slot } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { SearchWidgetData } from '@/network/wire/search';
import { listOf } from '@/platform/json';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { PageBoundary, usePageStatusBar } from '@/serverPages/pages/list/MultiWidgetPage';
import { keyboardRoom } from '@/serverPages/pages/list/pageListLayout';
import type { PageLayoutProps } from '@/serverPages/pages/pageLayouts';
import { SearchWidgetMapper } from './SearchWidgetMapper';

/** A search that fills the screen. Its data comes with the page or from the bar that opened it. */
export function SearchPage({ page = noPage }: Partial<PageLayoutProps>) {
  // Reading the context directly allows for a missing route, which then counts as one without
  // parameters.
  const params = (use(NavigationRouteContext)?.params ?? {}) as Partial<PageRouteParams>;
  const { insets } = usePlatformSafeArea();
  usePageStatusBar(false, params.screenType);

  const [slot] = listOf(page.slots);
  // A first slot with another kind of widget gives no data, and the parameters are not tried in
  // its place.
  const widgetData = slot ? getSearchWidgetData(slot) : params.searchWidgetData;
  if (!widgetData) {
    return null;
  }
  // An empty colour also falls back to grey, which `??` would not do.
  const backgroundColor = page.pageData?.layoutParams?.backgroundColor || tesselColors.gray[50];
  return (
    <PageBoundary page={page} params={params}>
      <KeyboardAvoidingWrapper {...keyboardRoom(params, insets)}>
        <View style={[styles.page, { backgroundColor }]}>
          <SearchWidgetMapper widgetData={widgetData} layoutParams={slot?.layoutParams} />
        </View>
      </KeyboardAvoidingWrapper>
    </PageBoundary>
  );
}

/**
 * One constant object keeps the default page the same between renders.
 */
const noPage: PageResponse = {};

/**
 * The type of the widget is checked first because the cast itself checks nothing.
 */
function getSearchWidgetData({ widget }: Slot): SearchWidgetData | undefined {
  return widget?.type === 'SEARCH_WIDGET' || widget?.type === 'SEARCH_WIDGET_WITH_HEADER'
    ? (widget.data as SearchWidgetData | undefined)
    : undefined;
}

const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: tesselDimension.normalizeHorizontal(24) },
});
