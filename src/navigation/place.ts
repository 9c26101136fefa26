import { isSameData } from '@/platform/json';
import { getTabNameFromHistory } from './bottomTabConfig';
import { navigationRef } from './navigationRef';
import { goBack, openRoutes } from './navigationService';
import { isSheet, type OpenRoute } from './routeDescriptor';
import { ScreenType, type Routes } from './Routes';

/** Where the user is. The same page is another place if it shows something else. */
export interface Place {
  name: string;
  key?: string;
  tab?: string;
  url?: string;
  /** What is shown there, such as the payee of a payment. */
  context?: unknown;
  /** The key of the sheet that covers the page, if there is one. */
  sheet?: string;
}

/** The place of the user at this moment. There is none before the first page has opened. */
export function presentPlace(): Place | undefined {
  const page = pageInFront();
  const top = openRoutes().at(-1);
  return page && { ...placeOf(page), sheet: top && isSheet(top) ? top.key : undefined };
}

export function placeOf(page: OpenRoute): Place {
  const { url, requestContext, requestParams, retAction } = page.params ?? {};
  return {
    name: page.name,
    key: page.key,
    tab: getTabNameFromHistory(page.state),
    url,
    context: [requestContext ?? requestParams?.requestContext, retAction],
  };
}

/**
 * Whether the user is still at this place. They may have opened a sheet since, but must not have
 * closed the one that was open. Without a place, the result is true: the work began before the
 * first page had opened, so the user can't have left a page.
 */
export function isUserAt(place?: Place): boolean {
  const { sheet, ...wanted } = place ?? {};
  const page = pageInFront();
  const isThere = (one: object | undefined) => isSameData(one, page && placeOf(page));
  return (
    !place ||
    (isThere(wanted) && (!sheet || isOpen(sheet))) ||
    (isSameData(wanted, leftByItself?.place) && isThere(leftByItself?.next))
  );
}

let leftByItself: { place: Place; next: Place } | undefined;

/**
 * Closes the page in front, because its own content wants that. A web page may have asked the server
 * for something before. The answer then leads on from the page below, until the user leaves that.
 */
export function closePageInFront(): void {
  const page = pageInFront();
  goBack();
  const next = pageInFront();
  if (page?.params?.screenType === ScreenType.WebView && next) {
    const left = { place: placeOf(page), next: placeOf(next) };
    leftByItself = left;
    void waitForPages(() => !isUserAt(left.next)).then(() => {
      if (leftByItself === left) {
        leftByItself = undefined;
      }
    });
  }
}

/**
 * Waits until the user is at this place again, and returns true. If its page closes before, the
 * result is false.
 */
export async function whenUserIsAt(place?: Place): Promise<boolean> {
  await waitForPages(() => isUserAt(place) || !isOpen(place?.sheet ?? place?.key));
  return isUserAt(place);
}

const isOpen = (key?: string) => openRoutes().some((route) => route.key === key);

/** Waits until another page is in front. */
export const whenPageIsLeft = (name: Routes): Promise<void> =>
  waitForPages(() => pageInFront()?.name !== name);

/** Waits until `isReached` returns true. It is asked whenever the open pages have changed. */
export async function waitForPages(isReached: () => boolean): Promise<void> {
  while (!isReached()) {
    await new Promise<void>((resolve) => {
      const stop = navigationRef.addListener('state', () => {
        stop();
        resolve();
      });
    });
  }
}

/** The page that the user sees. A sheet may cover a part of it. */
export const pageInFront = (): OpenRoute | undefined =>
  openRoutes().findLast((route) => !isSheet(route));
