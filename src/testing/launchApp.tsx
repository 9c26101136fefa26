import { act, render } from '@testing-library/react-native';
import { App } from '@/app/App';
import { store } from '@/app/store/store';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import type { UserStateRequest } from '@/network/wire/UserStateRequest';
import { signedOutSession } from '@/session/fetchSession';
import { storeSession } from '@/session/sessionStorage';
import { landingOf } from '../../backend/answers/landingOf';
import { createUsers } from '../../backend/session/users';

export type Who = 'NOBODY' | 'NEW' | 'ACTIVE';

const [asha] = createUsers();
const users = {
  NOBODY: undefined,
  NEW: asha && { ...asha, isUPISessionActive: false },
  ACTIVE: asha,
};

/** The requests of the running app, by path. */
export const asked: string[] = [];

let seen = new Set<string>();
/** The pages that the running app has opened, the tabs that it starts with left out. */
export const seenPages = () => [...seen].filter((page) => page !== Routes.BottomTab);

/** Starts the app as a new process would, with what the phone and its store hold. */
export async function launchApp(who: Who) {
  const user = users[who];
  const session = user ? { ...user, isLoggedIn: true, at: 'at', rt: 'rt' } : signedOutSession;
  asked.length = 0;
  globalThis.fetch = async (input, init) => {
    const path = new URL(input as string).pathname;
    asked.push(path);
    await new Promise((resolve) => setTimeout(resolve, 5));
    const body = JSON.parse((init?.body as string | undefined) ?? '{}') as UserStateRequest;
    const RESPONSE = path.endsWith('/user/state')
      ? landingOf(user, body.appEntryRequestContext)
      : { pageData: { pageTTL: 60_000, hardTTL: 60_000 }, slots: [{ elementId: 'a' }] };
    return new Response(JSON.stringify({ SESSION: session, RESPONSE }), {
      headers: { 'X-K-Action': 'ACK' },
    });
  };
  forgetLastRun();
  if (user) {
    // On Android the native side keeps a copy, also when the app's own storage fails.
    await storeSession(session).catch(() => undefined);
  }
  seen = new Set();
  const stopWatching = navigationRef.addListener('state', () => {
    openPages().forEach((page) => seen.add(page));
  });
  const view = await render(<App />);
  await settle();
  return async () => {
    stopWatching();
    await view.unmount();
  };
}

/** Android: whether the app may read the phone's SIM cards. */
export function allowPhoneAccess(isAllowed: boolean): void {
  const result = isAllowed ? 'granted' : 'denied';
  phone.modules.Permissions.change({
    results: {
      'android.permission.READ_PHONE_STATE': result,
      'android.permission.READ_PHONE_NUMBERS': result,
    },
  });
}

/** Waits until the app has come to rest, also on a busy machine. */
export async function settle(): Promise<void> {
  let before: unknown;
  while (before !== store.getState()) {
    before = store.getState();
    await act(async () => new Promise((resolve) => setTimeout(resolve, 60)));
  }
}

/** The open pages from the bottom to the top; the name stands for one without an address. */
export function openPages(): string[] {
  return (navigationRef.getRootState()?.routes ?? []).map(({ name, params }) => {
    const { url, screen } = (params ?? {}) as Partial<PageRouteParams>;
    return url ?? (screen ? `${name}/${screen}` : name);
  });
}

function forgetLastRun(): void {
  phone.restart();
  const begin = (slice: string, names: string[]) =>
    store.dispatch({
      type: 'persist/restored',
      payload: { slice, fields: Object.fromEntries(names.map((name) => [name, undefined])) },
    });
  begin('Auth', [
    'SESSION',
    'landingPageAction',
    'authenticationState',
    'appEntryMeta',
    'appLaunchState',
  ]);
  begin('Device', ['isAppOpened']);
  begin('UiContext', ['lottieLoader']);
}
