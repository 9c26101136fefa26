import {
  NavigationProvider,
  useNavigation,
  useRoute,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import type { PropsWithChildren } from 'react';

/**
 * Widgets ask whether their screen is in front before they play a film or fill the bottom bar. For
 * those on a page out of sight, beside the one in front or under a cover, it isn't.
 */
export function ScreenAside({ isAside, children }: PropsWithChildren<{ isAside: boolean }>) {
  const route = useRoute();
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  return (
    <NavigationProvider
      route={isAside ? { ...route, key: `${route.key}-aside` } : route}
      navigation={isAside ? inBackground(navigation) : navigation}
    >
      {children}
    </NavigationProvider>
  );
}

function inBackground(navigation: NavigationProp<ParamListBase>): NavigationProp<ParamListBase> {
  const addListener: typeof navigation.addListener = (event, listener) =>
    event === 'focus' ? () => undefined : navigation.addListener(event, listener);
  return Object.assign({}, navigation, { addListener, isFocused: () => false });
}
