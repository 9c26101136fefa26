import {
  NavigationProvider,
  useNavigation,
  useRoute,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import type { PropsWithChildren } from 'react';

/**
 * Tells the widgets inside that their screen isn't focused while their page is hidden, for example
 * behind another tab. Widgets check the focus before they play a film or fill the bottom bar.
 */
export function UnfocusedWhileHidden({
  isHidden,
  children,
}: PropsWithChildren<{ isHidden: boolean }>) {
  const route = useRoute();
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  return (
    <NavigationProvider
      route={isHidden ? { ...route, key: `${route.key}-aside` } : route}
      navigation={isHidden ? unfocused(navigation) : navigation}
    >
      {children}
    </NavigationProvider>
  );
}

function unfocused(navigation: NavigationProp<ParamListBase>): NavigationProp<ParamListBase> {
  const addListener: typeof navigation.addListener = (event, listener) =>
    event === 'focus' ? () => undefined : navigation.addListener(event, listener);
  return Object.assign({}, navigation, { addListener, isFocused: () => false });
}
