import {
  useNavigation,
  useRoute,
  type NavigationProp,
  type RouteProp,
} from '@react-navigation/native';
import type { PageRouteParams } from '@/network/wire/pageRoute';

/** What the route of a page wants of its scanner. Each wish is taken back once it has been met. */
export function useScannerRoute() {
  const { params } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  const navigation = useNavigation<NavigationProp<{ page: PageRouteParams }>>();
  return {
    closeCamera: params?.closeCamera === true,
    showScanner: params?.showScanner === true,
    takeBack: (wish: 'closeCamera' | 'showScanner') => navigation.setParams({ [wish]: false }),
  };
}
