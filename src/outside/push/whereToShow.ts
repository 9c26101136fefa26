import { Routes } from '@/navigation/Routes';

/** How a message that arrives while the app is in front is shown. */
export type PushPlace = 'SHEET' | 'RELOAD' | 'TRAY';

/** Pages that a message may open over the current page. */
const URLS_TO_ENABLE: readonly string[] = ['/txn/pending_requests'];

/** On these routes, the user pays or unlocks the app. Messages must not cover or refresh them. */
const undisturbed: readonly string[] = [
  Routes.AmountInput,
  Routes.AmountInputV2,
  Routes.ChooseToPay,
  Routes.UPIRoute,
  Routes.MPIN,
];

export interface PushSituation {
  /** The page that the message names, without the app's own origin. */
  url: string;
  /** The open routes. The last one is on top. Empty while the app is starting. */
  routes: readonly { name: string; key?: string }[];
  /** The page that the user sees. It may be the page of a tab. */
  urlInFront?: string;
  isUPIPinAsked: boolean;
  isScannerOpen: boolean;
  /** The app was opened for a payment. Before any other page, the user would have to unlock it. */
  isCheckPostponed?: boolean;
  isLoggedIn: boolean;
}

export function whereToShow(situation: PushSituation): PushPlace {
  const { url, routes, urlInFront, isUPIPinAsked, isScannerOpen, isLoggedIn, isCheckPostponed } =
    situation;
  const mustWait =
    !isLoggedIn ||
    isUPIPinAsked ||
    // An open login page means that the server has ended the session. Until the next login,
    // `isLoggedIn` doesn't say so.
    routes.some(({ key }) => key === '/login') ||
    undisturbed.includes(routes.at(-1)?.name ?? '');
  if (urlInFront && [urlInFront, pathOf(urlInFront)].includes(url) && !mustWait) {
    return 'RELOAD';
  }
  const isBusy =
    mustWait ||
    isScannerOpen ||
    isCheckPostponed ||
    routes.length === 0 ||
    routes.some(
      ({ name, key }) =>
        undisturbed.includes(name) ||
        name === Routes.InAppNotificationScreen ||
        // The navigator would return to the open page, and close all pages above it.
        key === pathOf(url),
    );
  return isBusy || !URLS_TO_ENABLE.includes(pathOf(url)) ? 'TRAY' : 'SHEET';
}

const pathOf = (url: string) => url.split('?', 1)[0] ?? '';
