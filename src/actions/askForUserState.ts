import { Aapi } from '@/network/client/Aapi';
import { whenSettled } from '@/network/client/whenSettled';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { getAdvertisingId } from '@/session/advertisingId';
import { getUserStateRequest } from '@/session/getUserStateRequest';

/** Asks who the user is and where the app opens. The answer moves the app on by itself. */
export async function askForUserState() {
  const { appEntryMeta, isBranchDeepLink } = currentState()?.Auth ?? {};
  const context = appEntryMeta?.requestContext;
  const entry =
    context && isBranchDeepLink ? { ...context, entryRequestURL: isBranchDeepLink } : context;
  const request = getUserStateRequest(entry, await getAdvertisingId().catch(() => undefined));
  const { initiate, select } = Aapi.endpoints.getUserState;
  return whenSettled(dispatch(initiate(request)), select);
}
