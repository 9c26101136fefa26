import type { StackNavigationOptions } from '@react-navigation/stack';
import { View } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import type { TesselTheme } from '@/designsystem/theme/TesselTheme';
import { useTheme } from '@/designsystem/theme/useTheme';
import { animateFadeIn } from '@/designsystem/transitions/animateFadeIn';
import { animateFromRight } from '@/designsystem/transitions/animateFromRight';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { isIOS } from '@/platform/system/platform';
import { actuatedNormalizeVertical } from '@/platform/system/scaling';
import { usePlatformSafeArea } from '@/platform/system/usePlatformSafeArea';
import { FIRST_PAGE } from '../fetch/usePageFetch';
import { WidgetContainer } from '../list/WidgetContainer';
import { backButtonIfNeeded, HEADER_DROP } from './HeaderBackButton';
import { pageHeader } from './pageHeader';

/** What every header is drawn with. */
export interface HeaderSetting {
  theme: TesselTheme;
  /** Room for the status bar that the root container has not left already. */
  topInset: number;
}

export function useHeaderSetting(): HeaderSetting {
  return { theme: useTheme().theme, topInset: usePlatformSafeArea().insets.top };
}

/** The navigator's options that give a page its header. */
export function headerOptions(
  params: PageRouteParams,
  page: PageResponse | undefined,
  { theme: { typography, colors, dimension }, topInset }: HeaderSetting,
  pageKey = FIRST_PAGE,
): StackNavigationOptions {
  const header = pageHeader(params, page);
  const { navigationBar, pageHash } = page?.pageData ?? {};
  const headerStyle = {
    height: actuatedNormalizeVertical(72) + topInset,
    elevation: header.elevation,
    backgroundColor: header.backgroundColor,
  };
  const ownHeaders = {
    STANDARD: undefined,
    EMPTY: () => null,
    WIDGET: () => (
      <View style={[headerStyle, { paddingTop: topInset }]}>
        {/* It stands outside the screen, whose boundary would not catch it. */}
        <ErrorBoundary key={pageKey} resetKey={pageHash}>
          {navigationBar && <WidgetContainer widget={navigationBar} dataId={pageHash} />}
        </ErrorBoundary>
      </View>
    ),
  };
  return {
    headerShown: header.isShown,
    header: ownHeaders[header.bar],
    headerTitle: header.title,
    headerTitleAlign: 'left',
    headerTitleStyle: {
      ...typography.body1.medium,
      color: colors.gray[700],
      fontSize: dimension.normalizeHorizontal(18),
      paddingTop: HEADER_DROP,
    },
    headerLeft: header.hasBackButton ? backButtonIfNeeded : () => null,
    headerShadowVisible: false,
    headerStyle,
    cardStyleInterpolator: header.isFading ? animateFadeIn : animateFromRight,
    gestureEnabled: isIOS && header.canSwipeBack,
  };
}
