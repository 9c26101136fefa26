import {
  useNavigation,
  useRoute,
  type NavigationProp,
  type ParamListBase,
  type RouteProp,
} from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { Animated } from 'react-native';
import { useBannerScroll } from '@/appUpdate/InAppUpdateProvider';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import type { PageRouteParams } from '@/network/wire/pageRoute';

const AWAY = 100;

/** Moves the bottom tabs and their banner out of sight and back, where the page stands above them. */
export function useTabBarMotion(): (isHidden: boolean) => void {
  const { params } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const { tabBarStyle, tabBarHeight } = useTabBarStyle();
  const [shift] = useState(() => new Animated.Value(0));
  const isTab = params?.isBottomBar === true;
  const showBanner = useBannerScroll();
  const moveBanner = (isHidden: boolean) => isTab && showBanner(!isHidden);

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
  const comeBack = useEffectEvent(() => {
    shift.setValue(0);
    moveBanner(false);
  });
  useEffect(() => () => comeBack(), []);

  return (isHidden) => {
    moveBanner(isHidden);
    Animated.timing(shift, {
      toValue: isHidden ? AWAY : 0,
      duration: 200,
      useNativeDriver: nativeDriver,
    }).start();
  };
}
