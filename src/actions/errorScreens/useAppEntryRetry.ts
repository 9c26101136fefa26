import { useEffect, useEffectEvent } from 'react';

import { Aapi } from '@/network/client/Aapi';
import { unawaited } from '@/platform/async/unawaited';
import { useInternetConnectionStatus } from '@/platform/connectivity/useInternetConnectionStatus';
import { dispatch } from '@/platform/store/storeRef';
import { getAdvertisingId } from '@/session/advertisingId';
import { useEntryMeta } from '@/session/authHooks';
import { getUserStateRequest } from '@/session/getUserStateRequest';

/**
 * Where the app was started offline, asks for the state of the user each time the phone is online
 * again. The answer leads on to the landing page.
 */
export function useAppEntryRetry(isAppEntry: boolean): void {
  const isOnline = useInternetConnectionStatus();
  const entry = useEntryMeta();
  const askForUserState = useEffectEvent((advertisingId?: string) =>
    dispatch(
      Aapi.endpoints.getUserState.initiate(
        getUserStateRequest(entry?.requestContext, advertisingId),
        { track: false },
      ),
    ),
  );

  useEffect(() => {
    if (!isAppEntry || !isOnline) {
      return;
    }
    let isOver = false;
    unawaited(async () => {
      const advertisingId = await getAdvertisingId();
      if (!isOver) {
        await askForUserState(advertisingId);
      }
    });
    return () => {
      isOver = true;
    };
  }, [isAppEntry, isOnline]);
}
