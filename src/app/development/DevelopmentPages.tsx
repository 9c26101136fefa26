import type { InitialState } from '@react-navigation/native';
import { useState } from 'react';
import { store } from '@/app/store';
import { beginLaunch } from '@/entry/launch/beginLaunch';
import { getNameAndScreen } from '@/navigation/routeDescriptor';
import { Routes, ScreenType } from '@/navigation/Routes';
import { Aapi } from '@/network/client/Aapi';
import type { Session } from '@/network/wire/session';
import { lazyView } from '@/platform/ui/lazyView';
import { replaceSession, updateSession } from '@/session/session';
import { findSession } from '@/session/sessionStorage';
import { Pages } from '../Pages';
import { giveWallet } from './giveWallet';

export { PhonePages } from './pinPage/PhonePages';

const Gallery = lazyView(async () => (await import('@/gallery/Gallery')).Gallery);
const MeasuredStores = lazyView(async () => (await import('./MeasuredStores')).MeasuredStores);
const PhoneStatusPage = lazyView(async () => (await import('./PhoneStatusPage')).PhoneStatusPage);

const query = new URLSearchParams(globalThis.location?.search);

/** Starts the app. If the browser's address names a page, a user is signed in first. */
export async function launch(): Promise<void> {
  let isPageKept = true;
  if (query.has('page')) {
    const user = await prepareSession();
    // For a user without a UPI session, a launch would open the device binding in place of the
    // page.
    isPageKept = user?.isUPISessionActive === true;
    const balance = query.get('wallet');
    if (user?.mobileNumber && balance) {
      await giveWallet(user.mobileNumber, balance);
    }
  }
  if (isPageKept && !query.has('alone')) {
    await beginLaunch();
  }
}

/**
 * The first screen of a local build. It is the app, unless the browser's address says otherwise.
 *
 * `?page=/demo/one` opens a page over the home tab. `&notification` shows the page in the sheet of
 * an in-app notification, and `&alone` without tabs and launch. `&wallet=800` gives the user a UPI
 * Lite wallet.
 *
 * `?phone` shows the status of the phone, `?gallery` the gallery of views, and `?gallery=buttons`
 * one group of it. With `&stores`, a tool can fill the stores and measure them.
 */
export function DevelopmentPages() {
  const [isGalleryOpen, setGalleryOpen] = useState(query.has('gallery'));
  if (isGalleryOpen) {
    return <Gallery onClose={() => setGalleryOpen(false)} />;
  }
  return query.has('phone') || query.has('gallery') ? (
    <PhoneStatusPage onOpenGallery={() => setGalleryOpen(true)} />
  ) : (
    <>
      {query.has('stores') && <MeasuredStores />}
      <Pages initialState={openingState(query)} />
    </>
  );
}

/** The page that the browser's address names, over the home tab unless the address has `alone`. */
function openingState(query: URLSearchParams): InitialState | undefined {
  const url = query.get('page');
  if (!url) {
    return undefined;
  }
  const setting = { tabUrls: new Map<string, string>(), isInAppNotification: false };
  const page = query.has('notification')
    ? getNameAndScreen(
        Routes.InAppNotificationScreen,
        { url, screenType: ScreenType.BottomSheet, isInAppNotification: true },
        setting,
      )
    : getNameAndScreen(Routes.Home, { url }, setting);
  return { routes: query.has('alone') ? [page] : [{ name: Routes.BottomTab }, page] };
}

/** One of the development backend's users. */
const MOBILE_NUMBER = '9000000001';

/** Restores the session of the last start, or signs in if there is none. */
async function prepareSession(): Promise<Session | undefined> {
  const { session } = await findSession();
  if (session?.isLoggedIn) {
    await store.dispatch(updateSession(session));
    return session;
  }
  const given = await signIn();
  // A login clears the state. It has to end before anything is added, such as a wallet.
  await replaceSession(given);
  return given;
}

async function signIn() {
  // With an empty return address, the answer opens no page.
  const login = { type: 'KVLOGIN__LOGIN', mobileNumber: MOBILE_NUMBER, ret: '' };
  const call = { payload: { actionRequestContext: login } };
  const answer = await store.dispatch(Aapi.endpoints.apiCall.initiate(call, { track: false }));
  return answer.data?.SESSION;
}
