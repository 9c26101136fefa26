import type { PageRouteParams } from '@/network/wire/pageRoute';
import { AnimationType, Routes, ScreenType } from './Routes';

export interface RouteDescriptor {
  name: string;
  /**
   * Opening a route whose key is open already returns to it. Without a key, the name is compared.
   */
  key?: string;
  params?: object;
}

export interface OpenRoute extends RouteDescriptor {
  /** Pages have these parameters. Some other screens have none of them. */
  params?: Partial<PageRouteParams>;
  /** Only the route of the bottom tabs has it. */
  state?: { history?: readonly unknown[] };
}

/** Whether the app draws the page by itself, without asking the server. */
export const isClientPage = (url: string): boolean => routeOfClientUrl.has(url);

/** Whether the route covers only a part of the page below it. */
export const isSheet = ({ name, params }: Partial<OpenRoute>): boolean =>
  name === Routes.Nudge ||
  name === Routes.BottomSheet ||
  params?.screenType === ScreenType.BottomSheet;

/** The state of the navigation, which also decides how a page address opens. */
interface NavigationSetting {
  tabUrls: ReadonlyMap<string, string>;
  /**
   * Whether the page on top was opened from an in-app notification. Pages that it opens count as
   * such, too.
   */
  isInAppNotification: boolean;
}

/** The paths of the pages that show how a payment has ended. */
export const receiptPaths: readonly string[] = [
  '/txn/details_v2',
  '/txn/details_v3',
  '/txn/details_v3/bills',
];

/** The paths of pages that always open with a fade, whatever transition is requested. */
export const URLsToFadeInAnimation: readonly string[] = ['/homepage', ...receiptPaths];

const amountPaths = ['/txn/amt', '/txn/amt/v2', '/txn/amt/requestd_amount'];

const routeOfScreenType = new Map<string | undefined, Routes>([
  [ScreenType.AmountInput, Routes.AmountInput],
  [ScreenType.AmountInputV2, Routes.AmountInputV2],
]);

/** Pages that the app draws by itself. Only the exact address opens them. */
const routeOfClientUrl = new Map<string, Routes>([
  ['/txn/client/chooseToPay', Routes.ChooseToPay],
  ['/client/filter', Routes.FilterBottomSheet],
  ['/client/bottomsheet/lowSuccess', Routes.ClientBottomSheet],
  ['/client/p2pTxnList', Routes.P2PTxnBottomSheet],
  ['/client/BuisnessDecline', Routes.BuisnessDeclineBottomSheet],
]);

/**
 * Returns the route that a page address opens: its tab, its own screen, or else the requested
 * route.
 */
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
  // The navigator would replace an empty key with a new one, so each tap would open another page.
  return { name, key: path || undefined, params: pageParams };
}

/**
 * Whether the page belongs to a website. It is then no page of the app, even if a page of the app
 * has the same path.
 */
function isWebPage({ url, screenType }: PageRouteParams): boolean {
  return screenType === ScreenType.WebView && absoluteUrl.test(url);
}

const withoutQuery = (url: string) => url.split(/[?#]/, 1)[0] ?? '';

const absoluteUrl = /^[a-z][a-z\d+.-]*:\/\/[^/?#]*([^?#]*)/i;

/** The path of a page address, with or without a host. */
export function pathOf(url: string): string {
  const [, path] = absoluteUrl.exec(url) ?? [];
  return path === undefined ? (url.split('?')[0] ?? '') : path || '/';
}
