import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { pathOf } from '@/navigation/routeDescriptor';
import { ScreenType } from '@/navigation/Routes';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { dispatch } from '@/platform/storeRef';
import { setPageTimeoutOrErrorState } from '@/platform/ui/UiContextSlice';
import {
  ClientErrorScreenPageBuilder,
  ErrorScreenType,
} from '@/serverPages/actions/errorScreens/errorCatalogue';
import { ErrorScreenWidget } from '@/serverPages/actions/errorScreens/ErrorScreen';
import { dropHomepageCopy } from '../cache/HomepageCacheSlice';
import { deletePage } from '../cache/pageCache';

interface Props {
  page: PageResponse;
  params: Partial<PageRouteParams>;
}

/** Replaces a page that could not be drawn. Its "Retry" button fetches the page again. */
export function FailedPage({ page, params }: Props) {
  const { url, screenType, isBottomBar } = params;
  const { coveredHeight } = useTabBarStyle();
  const isSheet = screenType === ScreenType.BottomSheet;
  const isInFront = useIsFocused();

  const dropCopies = useEffectEvent(() => {
    if (url) {
      const path = pathOf(url);
      // The cached copies can't be drawn either.
      deletePage(path);
      if (path === '/homepage') {
        dispatch(dropHomepageCopy());
      }
    }
  });
  useEffect(() => dropCopies(), [page]);

  const prepareRetry = useEffectEvent(() => {
    const { requestContext, requestParams } = params;
    if (url && isInFront) {
      dispatch(setPageTimeoutOrErrorState({ url, requestContext, requestParams, screenType }));
    }
  });
  useEffect(() => prepareRetry(), [page, isInFront]);

  return (
    <View style={[!isSheet && styles.filling, isBottomBar && { marginBottom: coveredHeight }]}>
      <ErrorScreenWidget
        // With the type in place of its card, the widget would report the error twice.
        richActionCardProps={ClientErrorScreenPageBuilder(
          ErrorScreenType.SOMETHING_WENT_WRONG,
          screenType,
        )}
        pageScreenType={screenType}
        // A tab has nothing to go back to. A header would also stay above the page that comes next.
        headerShown={!isSheet && !isBottomBar}
        logErrorURL={url}
      />
    </View>
  );
}

const styles = StyleSheet.create({ filling: { flex: 1 } });
