import type { StackNavigationOptions } from '@react-navigation/stack';
import { animateFadeIn, animateFromRight } from '@/designsystem/animation/screenTransitions';
import { tesselColors, tesselPalette } from '@/designsystem/tokens/colors';
import { ScreenType } from '@/navigation/Routes';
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

/** How a screen looks unless its route or the screen itself says otherwise. */
export const commonOptions: Options = {
  // Browsers would show no transition of their own accord.
  animation: 'default',
  cardStyleInterpolator: animateFadeIn,
  cardStyle: { backgroundColor: tesselPalette.color_gray_50 },
  headerStyle: { backgroundColor: '#FFFFFF', elevation: 0 },
  presentation: 'card',
  headerShown: true,
};

export const withoutHeader: Options = { headerShown: false };

/** Drawn over the screen before, which stays in sight. */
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

/** A page, or a sheet when its parameters ask for one, with the header of the page at hand. */
export function pageOptions(route: ScreenRoute, setting: HeaderSetting): Options {
  const params = route.params as PageRouteParams;
  return {
    ...(isSheet(route) && transparentOverlay),
    ...headerOptions(params, pageAtHand(params), setting),
  };
}

export const errorOptions = (route: ScreenRoute): Options =>
  isSheet(route) ? transparentOverlay : { headerTitle: '' };

function isSheet({ params }: ScreenRoute): boolean {
  return (params as Partial<PageRouteParams> | undefined)?.screenType === ScreenType.BottomSheet;
}

export const amountOptions: Options = {
  ...greyHeader,
  cardStyleInterpolator: animateFromRight,
};
