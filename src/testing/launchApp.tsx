import { act, render } from '@testing-library/react-native';
import { App } from '@/app/App';
import { store } from '@/app/store';
import { IntentPayUtil } from '@/money/payments/IntentPayUtil';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { UserStateRequest } from '@/network/wire/session';
import { signedOutSession } from '@/session/session';
import { storeMockedUserState, storeSession } from '@/session/sessionStorage';
import { landingOf } from '../../backend/answers/landingOf';
import { createUsers } from '../../backend/session/users';

type Who = 'NOBODY' | 'NEW' | 'ACTIVE';

const [asha] = createUsers();
const users = {
  NOBODY: undefined,
  NEW: asha && { ...asha, isUPISessionActive: false },
  ACTIVE: asha,
};

/** The paths of all requests that the running app has sent. */
export const asked: string[] = [];

let seen = new Set<string>();
/** The pages that the running app has opened, without the tabs that it starts with. */
export const seenPages = () => [...seen].filter((page) => page !== Routes.BottomTab);

/**
 * Starts the app as a new process would, with the data that the phone and the store still hold. The
 * returned function ends it.
 */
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
      : path.endsWith('/action/view')
        ? { actionSuccess: true }
        : { pageData: { pageTTL: 60_000, hardTTL: 60_000 }, slots: [{ elementId: 'a' }] };
    return new Response(JSON.stringify({ SESSION: session, RESPONSE }), {
      headers: { 'X-K-Action': 'ACK' },
    });
  };
  forgetLastRun();
  if (user) {
    // On Android, native code has a copy of the session, even if the app's own storage fails.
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
    // The timer and the result of a payment outlive the pages. On a phone they would end with the
    // process, but the process of the tests goes on.
    IntentPayUtil.getInstance().clearTimer();
    phone.modules.UPIPayHandlerModule.restart();
  };
}

/** Grants or denies the Android permissions to read the phone's SIM cards. */
export function allowPhoneAccess(isAllowed: boolean): void {
  const result = isAllowed ? 'granted' : 'denied';
  phone.modules.Permissions.change({
    results: {
      'android.permission.READ_PHONE_STATE': result,
      'android.permission.READ_PHONE_NUMBERS': result,
    },
  });
}

/** Waits until the app's state doesn't change any more, even on a busy machine. */
export async function settle(): Promise<void> {
  let before: unknown;
  while (before !== store.getState()) {
    before = store.getState();
    await act(async () => new Promise((resolve) => setTimeout(resolve, 60)));
  }
}

/**
 * The addresses of the open pages, from the bottom to the top. A page without an address is listed
 * by its route's name.
 */
export function openPages(): string[] {
  return (navigationRef.getRootState()?.routes ?? []).map(({ name, params }) => {
    const { url, screen } = (params ?? {}) as Partial<PageRouteParams>;
    return url ?? (screen ? `${name}/${screen}` : name);
  });
}

/**
 * How the app is entered by an address. A "notification" is one of the app's own, and a "push" is
 * one that the system has shown for a pushed message.
 */
type Place = 'link' | 'notification' | 'push' | 'shortcut';

/**
 * Describes a start of the app: the user, how the app is entered, and what the phone lacks.
 */
export interface Situation {
  who?: Who;
  isMocked?: boolean;
  entry?: [Place, string];
  isOffline?: boolean;
  lacksPermissions?: boolean;
  lacksBiometrics?: boolean;
}

/** Starts the app on a new phone, and returns which pages are open in the end. */
export async function landIn(situation: Situation) {
  const { who = 'ACTIVE', isMocked = false, entry } = situation;
  await phone.reset();
  await storeMockedUserState(isMocked);
  const { Connectivity, DeviceModule } = phone.modules;
  Connectivity.change({ network: situation.isOffline ? 'offline' : 'wifi' });
  DeviceModule.change({ hasBiometrics: !situation.lacksBiometrics });
  allowPhoneAccess(!situation.lacksPermissions);
  if (entry) {
    enterBy(...entry);
  }
  const close = await launchApp(who);
  const pages = openPages();
  const rest = {
    pages,
    calls: asked.filter((path) => path === '/1/user/state').length,
    /**
     * Pages that have opened and closed again. If there are any, the app has landed more than once.
     */
    takenBack: seenPages().filter((page) => !pages.includes(page)),
    isCovered: store.getState().UiContext.lottieLoader?.isEntryLoader ?? false,
  };
  await close();
  return rest;
}

/**
 * The result of a start that has landed only once, after this many requests for the user's state.
 */
export const landedOn = (pages: string[], calls: number) => ({
  pages,
  calls,
  takenBack: [],
  isCovered: false,
});

function enterBy(place: Place, url: string): void {
  const { AppLinks, FirebaseMessaging, LocalNotifications, ReactAppShortcuts } = phone.modules;
  const enter = {
    link: () => AppLinks.change({ opening: url }),
    notification: () => LocalNotifications.change({ pressed: { data: { url } } }),
    push: () => FirebaseMessaging.change({ tapped: { data: { url } } }),
    shortcut: () => ReactAppShortcuts.change({ pressed: { userInfo: { url } } }),
  };
  enter[place]();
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
  begin('Device', ['isAppOpened', 'hasBiometrics']);
  begin('UiContext', ['lottieLoader']);
}
