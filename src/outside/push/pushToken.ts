import { nativeModule } from '@/native/nativeModule';
import { ChatSupportManager } from '@/outside/supportChat/ChatSupportManager';
import { setFCMPushToken } from '@/platform/analytics/engagement';
import { EventManager, reportEvent } from '@/platform/analytics/EventManager';
import { createTurns, limitWait, unawaited } from '@/platform/async';
import { parseOr } from '@/platform/json';
import { isDevMode } from '@/platform/settings/buildSettings';
import { KEYCHAIN_SERVICES, secureStore } from '@/platform/storage/secureStore';
import { isAndroid, isIOS } from '@/platform/system/platform';
import { callBackend } from '@/serverPages/actions/askBackend';
import { getSession, userOf, watchForReset } from '@/session/session';
import { whenForgotten } from '@/session/userLeaves';

const {
  FCM_SERVICE,
  FCM_SERVICE_KEY,
  FCM_REGISTRATION_TOKEN,
  FCM_SYNCED_WITH_BACKEND,
  FCM_USER_SERVICE,
} = KEYCHAIN_SERVICES;

/** Two registrations at once could leave the backend, or a service, with the older token. */
const inTurn = createTurns();

/**
 * Registers this phone for the messages of the current user, and of nobody else. If that is already
 * done, no call is made. `newToken` is a token that the phone has just reported.
 */
export function registerForPushes(newToken?: string): Promise<void> {
  return inTurn(async () => {
    const hasUserLeft = watchForReset();
    const token = newToken ?? (await findToken());
    // Forgetting a user deletes the record and the services' token, so it has to be finished first.
    await whenForgotten();
    const user = userOf(getSession());
    if (token && !(await isRegistered(token, user)) && !hasUserLeft()) {
      await register(token, user, hasUserLeft);
    }
  });
}

async function findToken(): Promise<string | undefined> {
  const messaging = nativeModule('FirebaseMessaging');
  if (isIOS) {
    // An iPhone has a token even without this permission, so nothing waits for the user's answer.
    unawaited(() => nativeModule('Permissions').requestNotifications());
  }
  try {
    if (isAndroid && !(await limitWait(messaging.isRegistered()))) {
      await limitWait(messaging.register());
    }
    // The first token of a phone comes from the network, so it gets more time.
    return await limitWait(messaging.getToken(), 30_000);
  } catch {
    report('FCM_TOKEN_FETCH', `Error Fetching FCM token -> devMode: ${isDevMode}`);
    return undefined;
  }
}

async function isRegistered(token: string, user: string): Promise<boolean> {
  const record = parseOr<Record<string, string>>(await readSecret(FCM_SERVICE), {});
  return (
    record[FCM_SYNCED_WITH_BACKEND] === '1' &&
    record[FCM_REGISTRATION_TOKEN] === token &&
    (await readSecret(FCM_USER_SERVICE)) === user
  );
}

/** If this fails, or the app is killed meanwhile, the next start registers the phone again. */
async function register(token: string, user: string, hasUserLeft: () => boolean): Promise<void> {
  await writeRecord(token, '0').catch(() => undefined);
  try {
    await syncTokenWithBackend(token);
    await passToServices(token);
    if (!hasUserLeft()) {
      await limitWait(secureStore.set(FCM_USER_SERVICE, FCM_USER_SERVICE, user));
      await writeRecord(token, '1');
    }
  } catch {
    // The record still says that the registration is not complete.
  }
}

async function syncTokenWithBackend(token: string): Promise<void> {
  const call = callBackend({
    payload: { actionRequestContext: { type: 'PN_TOKEN_REGISTER', token } },
    suppressTimeoutError: true,
  });
  const answer = await limitWait(call, 60_000).catch(() => undefined);
  if (!answer?.data || answer.data.RESPONSE?.actionSuccess === false) {
    report('FCM_TOKEN_SYNC', `Error Syncing FCM token with backend -> DevMode: ${isDevMode}`);
    throw new Error('The backend has not taken the token');
  }
}

/** Each service gets the token, even if another one fails. */
async function passToServices(token: string): Promise<void> {
  const outcomes = await Promise.allSettled([
    limitWait(ChatSupportManager.setPushRegistrationToken(token)),
    limitWait(EventManager.setUserProperties({ device_token: token })),
  ]);
  setFCMPushToken(token);
  if (outcomes.some(({ status }) => status === 'rejected')) {
    throw new Error('A service has not taken the token');
  }
}

const readSecret = async (service: string): Promise<string | undefined> =>
  (await limitWait(secureStore.get(service)).catch(() => null))?.secret;

const writeRecord = (token: string, synced: '0' | '1'): Promise<unknown> =>
  limitWait(
    secureStore.set(
      FCM_SERVICE,
      FCM_SERVICE_KEY,
      JSON.stringify({ [FCM_SYNCED_WITH_BACKEND]: synced, [FCM_REGISTRATION_TOKEN]: token }),
    ),
  );

function report(eventName: 'FCM_TOKEN_FETCH' | 'FCM_TOKEN_SYNC', params: string): void {
  reportEvent('FCM_TOKEN_EVENT', eventName, ['Vurorov', 'Relic'], { params });
}
