import { useNavigation, type ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useLayoutEffect } from 'react';

import { headerOptions } from './headerOptions';
import { pageHeader } from './pageHeader';

import { useTheme } from '@/designsystem/theme/useTheme';
import { usePlatformSafeArea } from '@/platform/system/usePlatformSafeArea';

import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import type { PageResponse } from '@/network/wire/PageResponse';

/** Sets the screen's header from its page. An error screen sets its own. */
export function usePageHeader(
  params: PageRouteParams,
  page: PageResponse | undefined,
  showsError: boolean,
): void {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
  const { theme } = useTheme();
  const topInset = usePlatformSafeArea().insets.top;

  // Before the first frame, which would show the header that the route starts with.
  useLayoutEffect(() => {
    if (!showsError) {
      const surroundings = { theme, topInset };
      navigation.setOptions(
        headerOptions(pageHeader(params, page), page?.pageData ?? {}, surroundings),
      );
    }
  }, [navigation, params, page, showsError, theme, topInset]);
}
