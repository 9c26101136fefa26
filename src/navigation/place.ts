import { isSameData } from '@/platform/json';
import { getTabNameFromHistory } from './bottomTabConfig';
import { navigationRef } from './navigationRef';
import { openRoutes } from './navigationService';
import { isSheet, type OpenRoute } from './routeDescriptor';
import type { Routes } from './Routes';

/**
 * Where the user is: on a page, and perhaps at one of the payments that can be made there. A sheet
 * belongs to the page below it.
 */
export interface Place {
  name: string;
  key?: string;
  tab?: string;
  url?: string;
  payment?: unknown;
}

/** The place of the user at this moment. There is none before the first page has opened. */
export function presentPlace(): Place | undefined {
  const page = pageInFront();
  return page && placeOf(page);
}

/** The place that a route shows. For a sheet, this is the place of the user. */
export function placeOf(route: OpenRoute): Place {
  const page = isSheet(route) ? (pageInFront() ?? route) : route;
  const { url, requestContext, requestParams, retAction } = page.params ?? {};
  return {
    name: page.name,
    key: page.key,
    tab: getTabNameFromHistory(page.state),
    url,
    payment: [requestContext ?? requestParams?.requestContext, retAction],
  };
}

export const isUserAt = (place: Place): boolean => isSameData(place, presentPlace());

/**
 * Waits until the user is at this place again, and returns true. If its page closes before, the
 * result is false.
 */
export async function whenUserIsAt(place: Place): Promise<boolean> {
  await whenPagesAre(() => isUserAt(place) || !openRoutes().some(({ key }) => key === place.key));
  return isUserAt(place);
}

/** Waits until another page is in front. */
export const whenPageIsLeft = (name: Routes): Promise<void> =>
  whenPagesAre(() => pageInFront()?.name !== name);

async function whenPagesAre(isSo: () => boolean): Promise<void> {
  while (!isSo()) {
    await new Promise<void>((resolve) => {
      const stop = navigationRef.addListener('state', () => {
        stop();
        resolve();
      });
    });
  }
}

/** The page that the user sees, if necessary below a sheet. */
export const pageInFront = (): OpenRoute | undefined =>
  openRoutes().findLast((route) => !isSheet(route));
