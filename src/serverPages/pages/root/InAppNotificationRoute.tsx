import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { forgetRoute, isRouteOpen } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { RootPage } from './RootPage';

/**
 * A page that a push message has opened while the app was in use. When the user goes on to another
 * page, this one is removed, so that going back doesn't lead to it. Only the page of pending
 * payment requests stays.
 */
export function InAppNotificationRoute({ route }: { route: { params: PageRouteParams } }) {
  const isInFront = useIsFocused();
  const staysOpen = route.params.url.includes('/txn/pending_requests');

  useEffect(() => {
    if (!isInFront && !staysOpen && isRouteOpen(Routes.InAppNotificationScreen)) {
      forgetRoute(Routes.InAppNotificationScreen);
    }
  }, [isInFront, staysOpen]);

  return <RootPage route={route} />;
}
