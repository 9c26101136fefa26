import { createContext, use } from 'react';
import type { TextStyle, ViewStyle } from 'react-native';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { tesselColors, tesselPalette } from '../tokens/colors';

/** A banner on top of the tab bar. Like the bar, it covers a part of the pages. */
interface TabBanner {
  bannerHeight: number;
  /** Lets a page hide the banner while the page is scrolled down. `bannerHeight` stays the same. */
  handleScrollEvent: (canRenderWidget: boolean) => void;
}

export const TabBannerContext = createContext<TabBanner>({
  bannerHeight: 0,
  handleScrollEvent: () => undefined,
});

export interface TabBarStyle {
  tabBarStyle: ViewStyle;
  tabBarHeight: number;
  /** How much of the foot of each page is covered by the bar and its banner. */
  coveredHeight: number;
  tabBarPaddingBottom: number;
  /** The dot on a tab's icon. */
  tabBarBadgeStyle: TextStyle;
}

const tabBarBadgeStyle: TextStyle = {
  width: 12,
  height: 12,
  minWidth: 12,
  minHeight: 12,
  lineHeight: 12,
  borderRadius: 6,
  backgroundColor: tesselColors.pink[500],
  top: -2,
  left: 4,
};

/** The bar of the bottom tabs lies over the pages. Pages use these sizes to leave room for it. */
export function useTabBarStyle(): TabBarStyle {
  const { bottom } = usePlatformSafeArea().insets;
  const { bannerHeight } = use(TabBannerContext);
  const tabBarHeight = 66 + bottom;
  const tabBarPaddingBottom = 12 + bottom;
  return {
    tabBarStyle: {
      position: 'absolute',
      height: tabBarHeight,
      paddingTop: 12,
      paddingBottom: tabBarPaddingBottom,
      borderTopColor: tesselPalette.color_gray_200,
    },
    tabBarHeight,
    coveredHeight: tabBarHeight + bannerHeight,
    tabBarPaddingBottom,
    tabBarBadgeStyle,
  };
}
