import {
  useIsFocused,
  useNavigation,
  useRoute,
  type NavigationProp,
  type ParamListBase,
  type RouteProp,
} from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { TabBannerContext, useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import type { PageRouteParams } from '@/network/wire/pageRoute';

const HIDDEN_SHIFT = 100;

/**
 * Returns a function that hides or shows the bottom tabs and their banner, if the page is one of
 * the tabs.
 */
export function useTabBarMotion(): (isHidden: boolean) => void {
  const { params } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const { tabBarStyle, tabBarHeight } = useTabBarStyle();
  const [shift] = useState(() => new Animated.Value(0));
  const isTab = params?.isBottomBar === true;
  const { handleScrollEvent } = use(TabBannerContext);
  const areTabsHidden = useRef(false);
  const isInFront = useIsFocused();
  // The other tabs always show the bar and the banner.
  const movesBanner = isTab && isInFront;

  // New options render the navigator again, but a change of the animated value inside them doesn't.
  const setTabBarShift = useEffectEvent(() =>
    navigation.setOptions({
      tabBarStyle: { ...tabBarStyle, transform: [{ translateY: shift }] },
    } as object),
  );
  useEffect(() => {
    if (isTab) {
      setTabBarShift();
    }
  }, [isTab, tabBarHeight]);
  useEffect(() => () => shift.setValue(0), [shift]);
  useEffect(() => {
    if (!movesBanner) {
      return undefined;
    }
    handleScrollEvent(!areTabsHidden.current);
    return () => handleScrollEvent(true);
  }, [movesBanner, handleScrollEvent]);

  return (isHidden) => {
    areTabsHidden.current = isHidden;
    if (movesBanner) {
      handleScrollEvent(!isHidden);
    }
    Animated.timing(shift, {
      toValue: isHidden ? HIDDEN_SHIFT : 0,
      duration: 200,
      useNativeDriver: nativeDriver,
    }).start();
  };
}
