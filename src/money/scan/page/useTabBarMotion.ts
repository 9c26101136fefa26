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

const AWAY = 100;

/** Moves the bottom tabs and their banner out of sight and back, where the page stands above them. */
export function useTabBarMotion(): (isHidden: boolean) => void {
  const { params } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const { tabBarStyle, tabBarHeight } = useTabBarStyle();
  const [shift] = useState(() => new Animated.Value(0));
  const isTab = params?.isBottomBar === true;
  const { handleScrollEvent } = use(TabBannerContext);
  const areTabsHidden = useRef(false);
  const isInFront = useIsFocused();
  // Other tabs have their bar in place, and the banner on it.
  const movesBanner = isTab && isInFront;

  // The navigator is drawn again for its options, but not for a value that moves within them.
  const giveShift = useEffectEvent(() =>
    navigation.setOptions({
      tabBarStyle: { ...tabBarStyle, transform: [{ translateY: shift }] },
    } as object),
  );
  useEffect(() => {
    if (isTab) {
      giveShift();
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
      toValue: isHidden ? AWAY : 0,
      duration: 200,
      useNativeDriver: nativeDriver,
    }).start();
  };
}
