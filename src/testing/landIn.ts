import { store } from '@/app/store/store';
import { phone } from '@/native/simulated/phone';
import { storeMockedUserState } from '@/network/routing/mockedUser';
import { allowPhoneAccess, asked, launchApp, openPages, seenPages, type Who } from './launchApp';

type Place = 'link' | 'notification' | 'shortcut';

/** What a start of the app depends on: the user, how it is entered, and what the phone lacks. */
export interface Situation {
  who?: Who;
  isMocked?: boolean;
  entry?: [Place, string];
  isOffline?: boolean;
  lacksPermissions?: boolean;
  lacksBiometrics?: boolean;
}

/** Starts the app on a new phone, and tells where it has come to rest. */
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
    /** Pages that opened only to go again: the app has landed more than once. */
    takenBack: seenPages().filter((page) => !pages.includes(page)),
    isCovered: store.getState().UiContext.lottieLoader?.isEntryLoader ?? false,
  };
  await close();
  return rest;
}

/** The one landing of a start, after that many questions to the server. */
export const landedOn = (pages: string[], calls: number) => ({
  pages,
  calls,
  takenBack: [],
  isCovered: false,
});

function enterBy(place: Place, url: string): void {
  const { AppLinks, FirebaseMessaging, ReactAppShortcuts } = phone.modules;
  const enter = {
    link: () => AppLinks.change({ opening: url }),
    notification: () => FirebaseMessaging.change({ tapped: { data: { url } } }),
    shortcut: () => ReactAppShortcuts.change({ pressed: { userInfo: { url } } }),
  };
  enter[place]();
}
