import { createContext, use } from 'react';
import type { TextStyle, ViewStyle } from 'react-native';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { tesselColors, tesselPalette } from '../tokens/colors';

export interface TabBarStyle {
  tabBarStyle: ViewStyle;
  tabBarHeight: number;
  tabBarPaddingBottom: number;
  /** Of what lies on the bar and covers the pages as well. */
  bannerHeight: number;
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

export const BannerHeightContext = createContext(0);

/** The bar of the bottom tabs floats over their pages: whoever leaves room for it measures here. */
export function useTabBarStyle(): TabBarStyle {
  const { bottom } = usePlatformSafeArea().insets;
  const bannerHeight = use(BannerHeightContext);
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
    tabBarPaddingBottom,
    bannerHeight,
    tabBarBadgeStyle,
  };
}
