import { store } from '@/app/store/store';
import { Aapi } from '@/network/client/Aapi';
import { findSession } from '@/session/findSession';
import { updateSession } from '@/session/updateSession';

/** One of the development backend's users. */
const MOBILE_NUMBER = '9000000001';

/** Takes up the session of the last start, or signs in when there is none. */
export async function prepareSession(): Promise<void> {
  const { session } = await findSession();
  const known = session?.isLoggedIn ? session : await signIn();
  if (known) {
    await store.dispatch(updateSession(known));
  }
}

async function signIn() {
  // An empty return address: the answer opens no page.
  const login = { type: 'KVLOGIN__LOGIN', mobileNumber: MOBILE_NUMBER, ret: '' };
  const call = { payload: { actionRequestContext: login } };
  const answer = await store.dispatch(Aapi.endpoints.apiCall.initiate(call, { track: false }));
  return answer.data?.SESSION;
}
