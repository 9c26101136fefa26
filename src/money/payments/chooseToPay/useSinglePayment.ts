import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useRef } from 'react';
import { currentRouteKey } from '@/navigation/navigationService';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';

/**
 * Makes sure that one press starts one payment. Further presses are ignored until `pay` has settled
 * and, if it has opened another screen, until this screen is in front again. The press may also
 * come from a sheet above this screen.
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
      // If the user has already come back, no further focus event would reset this.
      hasOpened.current = currentRouteKey() !== before && !navigation?.isFocused();
    });
  };
}
