import type { PageRouteParams } from '@/network/wire/pageRoute';
import { AnimationType, Routes, ScreenType } from './Routes';

export interface RouteDescriptor {
  name: string;
  /** Opening a key that is open already returns to it; without one the name counts. */
  key?: string;
  params?: object;
}

/** Whether the app draws the page by itself: the server has nothing to add. */
export const isClientPage = (url: string): boolean => routeOfClientUrl.has(url);

/** What a page address opens depends on these. */
interface NavigationSetting {
  tabUrls: ReadonlyMap<string, string>;
  /** The page on top was opened from an in-app notification, and so is all that follows. */
  isInAppNotification: boolean;
}

/** The paths of the pages that tell how a payment went. */
export const receiptPaths: readonly string[] = [
  '/txn/details_v2',
  '/txn/details_v3',
  '/txn/details_v3/bills',
];

/** Page paths that open with a fade, whatever transition is asked for. */
export const URLsToFadeInAnimation: readonly string[] = ['/homepage', ...receiptPaths];

const amountPaths = ['/txn/amt', '/txn/amt/v2', '/txn/amt/requestd_amount'];

const routeOfScreenType = new Map<string | undefined, Routes>([
  [ScreenType.AmountInput, Routes.AmountInput],
  [ScreenType.AmountInputV2, Routes.AmountInputV2],
]);

/** The app's own pages; only the exact address opens them. */
const routeOfClientUrl = new Map<string, Routes>([
  ['/txn/client/chooseToPay', Routes.ChooseToPay],
  ['/client/filter', Routes.FilterBottomSheet],
  ['/client/bottomsheet/lowSuccess', Routes.ClientBottomSheet],
  ['/client/p2pTxnList', Routes.P2PTxnBottomSheet],
  ['/client/BuisnessDecline', Routes.BuisnessDeclineBottomSheet],
]);

/** The route that really opens for a page address: its tab, its own screen, or the one asked for. */
export function getNameAndScreen(
  routeName: Routes,
  params: PageRouteParams,
  { tabUrls, isInAppNotification }: NavigationSetting,
  withoutKey = false,
): RouteDescriptor {
  const path = isWebPage(params) ? withoutQuery(params.url) : pathOf(params.url);
  const screenType = amountPaths.includes(path) ? ScreenType.AmountInput : params.screenType;
  const pageParams: PageRouteParams = {
    ...params,
    screenType,
    isInAppNotification: isInAppNotification || params.isInAppNotification,
    navigationAnimation: URLsToFadeInAnimation.includes(path)
      ? AnimationType.ANIMATE_FADE_IN
      : params.navigationAnimation,
  };

  const [tab] = [...tabUrls].find(([, url]) => url.split('?')[0] === path) ?? [];
  if (tab !== undefined) {
    return {
      name: Routes.BottomTab,
      key: withoutKey ? undefined : path,
      params: { screen: tab, params: pageParams },
    };
  }
  const name = routeOfScreenType.get(screenType) ?? routeOfClientUrl.get(params.url) ?? routeName;
  // The navigator would replace an empty key, and each tap open one more page.
  return { name, key: path || undefined, params: pageParams };
}

/** A page of a website is none of the app's own, also where their paths are the same. */
function isWebPage({ url, screenType }: PageRouteParams): boolean {
  return screenType === ScreenType.WebView && absoluteUrl.test(url);
}

const withoutQuery = (url: string) => url.split(/[?#]/, 1)[0] ?? '';

const absoluteUrl = /^[a-z][a-z\d+.-]*:\/\/[^/?#]*([^?#]*)/i;

/** The path of a page address, whether it names a host or not. */
export function pathOf(url: string): string {
  const [, path] = absoluteUrl.exec(url) ?? [];
  return path === undefined ? (url.split('?')[0] ?? '') : path || '/';
}
