/*
 * Translates the header worked out from parameters and page into options for the stack navigator.
 * The hook applies them in a layout effect and repeats this when the page, theme or inset changes,
 * so a header set before the page arrived is replaced once it does. Besides the bar itself, the
 * options carry the screen's transition and its swipe gesture.
 */
import { useNavigation, type ParamListBase } from '@react-navigation/native';
import type { StackNavigationOptions, StackNavigationProp } from '@react-navigation/stack';
import { useLayoutEffect } from 'react';
import { View } from 'react-native';

import { backButtonIfNeeded, HEADER_DROP } from './HeaderBackButton';
import { pageHeader } from './pageHeader';
import { WidgetContainer } from '../list/WidgetContainer';

import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import type { TesselTheme } from '@/designsystem/theme/TesselTheme';
import { useTheme } from '@/designsystem/theme/useTheme';
import { animateFadeIn } from '@/designsystem/transitions/animateFadeIn';
import { animateFromRight } from '@/designsystem/transitions/animateFromRight';
import { isIOS } from '@/platform/system/platform';
import { actuatedNormalizeVertical } from '@/platform/system/scaling';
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
    // When the error goes away this runs again, and the page's options replace those the error
    // screen had set.
    if (!showsError) {
      navigation.setOptions(headerOptions(params, page, theme, topInset));
    }
  }, [navigation, params, page, showsError, theme, topInset]);
}

/** `topInset` is room for the status bar that the root container has not left already. */
function headerOptions(
  params: PageRouteParams,
  page: PageResponse | undefined,
  { typography, colors, dimension }: TesselTheme,
  topInset: number,
): StackNavigationOptions {
  const header = pageHeader(params, page);
  const { navigationBar, pageHash } = page?.pageData ?? {};
  // Shared by the navigator's own bar and the page's widget bar, so that both have the same height
  // and colour. The inset is added after scaling, since it is already a real measure of the
  // device.
  const headerStyle = {
    height: actuatedNormalizeVertical(72) + topInset,
    elevation: header.elevation,
    backgroundColor: header.backgroundColor,
  };
  // Undefined leaves the drawing to the navigator, whereas a function that returns null draws
  // nothing in its place.
  const ownHeaders = {
    STANDARD: undefined,
    EMPTY: () => null,
    // The padding keeps the widget below the status bar, while the background still reaches behind
    // it. `pageHash` serves as the reset key, so a bar that failed to draw is tried again when
    // another page brings a new hash.
    WIDGET: () => (
      <View style={[headerStyle, { paddingTop: topInset }]}>
        {/* It stands outside the screen, whose boundary would not catch it. */}
        <ErrorBoundary resetKey={pageHash}>
          {navigationBar && <WidgetContainer widget={navigationBar} dataId={pageHash} />}
        </ErrorBoundary>
      </View>
    ),
  };
  // Leaving out `headerLeft` would bring the navigator's default back button, hence a function
  // that returns null where no button is wanted. The swipe is enabled on iOS alone, and only if
  // the header allows it.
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
