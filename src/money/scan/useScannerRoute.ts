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
 * Does what the route of a page wants of its scanner, and takes each wish back once it has been met.
 * Answers whether the page's own camera is to stay off, which ends when the app has been away.
 */
export function useScannerRoute({ isAppInFront, openScanner }: Scanner): boolean {
  const { params } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  const navigation = useNavigation<NavigationProp<{ page: PageRouteParams }>>();
  const { closeCamera = false, showScanner = false } = params ?? {};

  const openAsWished = useEffectEvent(() => {
    openScanner();
    navigation.setParams({ showScanner: false });
  });
  useEffect(() => {
    if (showScanner) {
      openAsWished();
    }
  }, [showScanner]);

  useEffect(() => {
    if (closeCamera && !isAppInFront) {
      navigation.setParams({ closeCamera: false });
    }
  }, [closeCamera, isAppInFront, navigation]);

  return closeCamera;
}
