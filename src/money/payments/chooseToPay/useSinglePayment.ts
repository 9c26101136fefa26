import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useRef } from 'react';
import { currentRouteKey } from '@/navigation/navigationService';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';

/**
 * One press is one payment: further ones don't count until the first has done its part and, where a
 * screen has opened, this one is in front again. A press on a sheet above this screen counts, too.
 */
export function useSinglePayment(): (pay: () => Promise<unknown>) => void {
  const startAlone = useOneAtATime();
  const navigation = useContext(NavigationContext);
  const hasOpened = useRef(false);
  useEffect(
    () =>
      navigation?.addListener('focus', () => {
        hasOpened.current = false;
      }),
    [navigation],
  );

  return (pay) => {
    if (hasOpened.current) {
      return;
    }
    startAlone(async () => {
      const before = currentRouteKey();
      await pay();
      // Who has gone back by now is here already, and doesn't return again.
      hasOpened.current = currentRouteKey() !== before && !navigation?.isFocused();
    });
  };
}
