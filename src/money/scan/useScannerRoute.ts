import {
  useNavigation,
  useRoute,
  type NavigationProp,
  type RouteProp,
} from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import type { PageRouteParams } from '@/network/wire/pageRoute';

interface Scanner {
  isAppInFront: boolean;
  openScanner: () => void;
}

/**
 * Follows the route parameters `showScanner` and `closeCamera`, and resets each of them once it has
 * had its effect. Returns whether the page's own camera has to stay off, which ends when the app
 * goes to the background.
 */
export function useScannerRoute({ isAppInFront, openScanner }: Scanner): boolean {
  const { params } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  const navigation = useNavigation<NavigationProp<{ page: PageRouteParams }>>();
  const { closeCamera = false, showScanner = false } = params ?? {};

  const openFromRoute = useEffectEvent(() => {
    openScanner();
    navigation.setParams({ showScanner: false });
  });
  useEffect(() => {
    if (showScanner) {
      openFromRoute();
    }
  }, [showScanner]);

  useEffect(() => {
    if (closeCamera && !isAppInFront) {
      navigation.setParams({ closeCamera: false });
    }
  }, [closeCamera, isAppInFront, navigation]);

  return closeCamera;
}
