import type { StackNavigationOptions } from '@react-navigation/stack';
import { animateFadeIn, animateFromRight } from '@/designsystem/animation/screenTransitions';
import { tesselColors, tesselPalette } from '@/designsystem/tokens/colors';
import { isSheet } from '@/navigation/routeDescriptor';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import {
  backButtonIfNeeded,
  headerOptions,
  pageAtHand,
  type HeaderSetting,
} from '@/serverPages/pages/root/pageHeader';

type Options = StackNavigationOptions;

interface ScreenRoute {
  params?: object;
}

/** The default options of all screens. A route or the screen itself can replace them. */
export const commonOptions: Options = {
  // Browsers have no transitions by default.
  animation: 'default',
  cardStyleInterpolator: animateFadeIn,
  cardStyle: { backgroundColor: tesselPalette.color_gray_50 },
  headerStyle: { backgroundColor: '#FFFFFF', elevation: 0 },
  headerTitleAllowFontScaling: false,
  presentation: 'card',
  headerShown: true,
};

export const withoutHeader: Options = { headerShown: false };

/** For a screen that is drawn over the previous one, which stays visible. */
export const overlay: Options = { presentation: 'transparentModal', headerShown: false };

export const transparentOverlay: Options = {
  ...overlay,
  cardStyle: { backgroundColor: tesselPalette.transparent },
};

export const greyHeader: Options = {
  headerTitle: '',
  headerShadowVisible: false,
  headerStyle: { backgroundColor: tesselColors.gray[50], elevation: 0 },
  headerLeft: backButtonIfNeeded,
};

/**
 * For a page, or a sheet if the parameters say so. The header comes from the app's copy of the
 * page.
 */
export function pageOptions(route: ScreenRoute, setting: HeaderSetting): Options {
  const params = route.params as PageRouteParams;
  return {
    ...(isSheet(route) && transparentOverlay),
    ...headerOptions(params, pageAtHand(params), setting),
  };
}

export const errorOptions = (route: ScreenRoute): Options =>
  isSheet(route) ? transparentOverlay : { headerTitle: '' };

export const amountOptions: Options = {
  ...greyHeader,
  cardStyleInterpolator: animateFromRight,
};
