import { Aapi } from '@/network/client/Aapi';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { getAdvertisingId } from '@/session/advertisingId';
import { getUserStateRequest } from '@/session/getUserStateRequest';

/** Asks once more who the user is, as at launch. The answer moves the app on by itself. */
export async function askForUserState(): Promise<void> {
  const advertisingId = await getAdvertisingId();
  const entry = currentState()?.Auth.appEntryMeta?.requestContext;
  const request = getUserStateRequest(entry, advertisingId);
  void dispatch(Aapi.endpoints.getUserState.initiate(request, { track: false }));
}
