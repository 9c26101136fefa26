import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { ClientErrorScreenPageBuilder } from '@/actions/errorScreens/ClientErrorScreenPageBuilder';
import { ErrorScreenType } from '@/actions/errorScreens/ErrorScreenType';
import { ErrorScreenWidget } from '@/actions/errorScreens/ErrorScreenWidget';
import { useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { pathOf } from '@/navigation/pathOf';
import { ScreenType } from '@/navigation/ScreenType';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { dispatch } from '@/platform/store/storeRef';
import { setPageTimeoutOrErrorState } from '@/platform/ui/UiContextSlice';
import { deletePage } from '../cache/deletePage';
import { dropHomepageCopy } from '../HomepageCacheSlice';

interface Props {
  page: PageResponse;
  params: Partial<PageRouteParams>;
}

/** Stands in for a page that could not be drawn. Its "Retry" asks the backend for another. */
export function FailedPage({ page, params }: Props) {
  const { url, screenType, isBottomBar } = params;
  const { tabBarHeight } = useTabBarStyle();
  const isSheet = screenType === ScreenType.BottomSheet;

  const prepareRetry = useEffectEvent(() => {
    if (url) {
      const { requestContext, requestParams } = params;
      const path = pathOf(url);
      // The copies would fail like the page did.
      deletePage(path);
      if (path === '/homepage') {
        dispatch(dropHomepageCopy());
      }
      dispatch(setPageTimeoutOrErrorState({ url, requestContext, requestParams, screenType }));
    }
  });
  useEffect(() => prepareRetry(), [page]);

  return (
    <View style={[!isSheet && styles.filling, isBottomBar && { marginBottom: tabBarHeight }]}>
      <ErrorScreenWidget
        // The card alone: with its type, the screen would also be reported as unexplained.
        richActionCardProps={ClientErrorScreenPageBuilder(
          ErrorScreenType.SOMETHING_WENT_WRONG,
          screenType,
        )}
        pageScreenType={screenType}
        headerShown={!isSheet}
        logErrorURL={url}
      />
    </View>
  );
}

const styles = StyleSheet.create({ filling: { flex: 1 } });
