import { Routes } from '@/navigation/Routes';

/** Where a message that has come while the app is in front is shown. */
export type PushPlace = 'SHEET' | 'RELOAD' | 'TRAY';

/** Pages that may open by themselves, over what the user is doing. */
const URLS_TO_ENABLE: readonly string[] = ['/txn/pending_requests'];

/** Here the user pays or unlocks the app: nothing opens over it, and nothing loads it anew. */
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
  /** The open routes, the one on top last; none while the app still begins. */
  routes: readonly { name: string; key?: string }[];
  /** The page that the user sees, which may be a tab's. */
  urlInFront?: string;
  isUPIPinAsked: boolean;
  isScannerOpen: boolean;
  /** The app was opened for a payment: for another page the user would have to unlock it first. */
  isCheckPostponed?: boolean;
  isLoggedIn: boolean;
}

export function whereToShow(situation: PushSituation): PushPlace {
  const { url, routes, urlInFront, isUPIPinAsked, isScannerOpen, isLoggedIn, isCheckPostponed } =
    situation;
  const mustWait =
    !isLoggedIn ||
    isUPIPinAsked ||
    // The server has ended the session; the app's own lasts until the next login.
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
        // The stack would return to the open page, and close all that lies over it.
        key === pathOf(url),
    );
  return isBusy || !URLS_TO_ENABLE.includes(pathOf(url)) ? 'TRAY' : 'SHEET';
}

const pathOf = (url: string) => url.split('?', 1)[0] ?? '';
