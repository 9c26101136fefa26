import { askForUserState } from '@/actions/askForUserState';
import { NO_INTERNET } from '@/network/fetch/NO_INTERNET';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { deleteEntryMeta } from '@/session/AuthSlice';

/** Asks the server for the state of the user, once more when the phone was offline. */
export function createUserStateCaller() {
  let calls = 0;
  let isHeldByNetwork = false;

  async function call(): Promise<void> {
    calls += 1;
    const thisCall = calls;
    isHeldByNetwork = false;
    const entry = currentState()?.Auth.appEntryMeta;
    const { data, error } = await askForUserState();
    if (data && entry && currentState()?.Auth.appEntryMeta === entry) {
      dispatch(deleteEntryMeta());
    }
    if (thisCall === calls) {
      isHeldByNetwork = error?.error === NO_INTERNET;
    }
  }

  return {
    call: () => void call(),
    retryIfHeldByNetwork: () => {
      if (isHeldByNetwork) {
        void call();
      }
    },
  };
}
