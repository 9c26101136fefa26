import { CommonActions } from '@react-navigation/native';
import { Keyboard } from 'react-native';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { getBottomTabInitialUrls } from './bottomTabConfig';
import { navigationRef } from './navigationRef';
import { getNameAndScreen, isSheet, type OpenRoute, type RouteDescriptor } from './routeDescriptor';
import { AnimationType, Routes, ScreenType } from './Routes';

/** Opens the page, or returns to it if it is open already. */
export function push(routeName: Routes, params: PageRouteParams, withoutKey?: boolean): void {
  checkIfNavigationReady(params.url);
  const opened = descriptor(routeName, params, withoutKey);
  const open = opened.key || withoutKey ? openRoute : openWithoutAddress;
  changeRoutes((routes) => open(routes, opened));
}

/** Closes all pages above an open one, which stays as it is. Returns false if it isn't open. */
export function returnTo(key: string): boolean {
  const position = openRoutes().findLastIndex((route) => route.key === key);
  if (position >= 0) {
    changeRoutes((routes) => routes.slice(0, position + 1));
  }
  return position >= 0;
}

/** Like `push`, but also returns to a page of the same route that has another address. */
export function navigate(routeName: Routes, params: PageRouteParams): void {
  const opened = descriptor(routeName, params, true);
  changeRoutes((routes) => openRoute(routes, { name: opened.name, params: opened.params }));
}

/** Opens the page on top. If it is open already, it moves there. All other pages stay open. */
export function pushOnTop(routeName: Routes, params: PageRouteParams): void {
  checkIfNavigationReady(params.url);
  const opened = descriptor(routeName, params);
  changeRoutes((routes) => [...routes.filter(({ key }) => key !== opened.key), opened]);
}

export function resetNavigationStack(routeName: Routes, params: PageRouteParams): void {
  checkIfNavigationReady(params.url);
  const opened = descriptor(routeName, params);
  changeRoutes(() => [opened]);
}

/** Closes all pages and opens this route, which is a screen without a page address. */
export function resetToRoute(name: Routes, params: object): void {
  changeRoutes(() => [{ name, params }]);
}

/** Opens these routes again, which were open before, and closes all others. */
export function reopenPages(routes: readonly RouteDescriptor[]): void {
  changeRoutes(() => routes.map((route) => ({ ...route })));
}

/** Removes all pages of this route from the stack. If nothing is left, home opens. */
export function forgetRoute(name: Routes): void {
  changeRoutes((routes) => {
    const others = routes.filter((route) => route.name !== name);
    // Home's camera may still see the code of the payment that has just ended.
    return others.length > 0 ? others : [homeTab({ closeCamera: true })];
  });
}

/**
 * Closes the page from which this route was opened, with its sheets, and returns it. Tabs and web
 * pages stay open.
 */
export function closePageBelow(name: Routes): OpenRoute | undefined {
  const routes = openRoutes();
  const top = routes.findLastIndex((route) => route.name === name);
  const position = routes.findLastIndex((route, index) => index < top && !isSheet(route));
  const page = routes[position];
  const staysOpen =
    page?.name === Routes.BottomTab || page?.params?.screenType === ScreenType.WebView;
  const first = staysOpen ? position + 1 : position;
  changeRoutes(() => withWayHome(routes.filter((_, index) => index < first || index >= top)));
  return staysOpen ? undefined : page;
}

/** Removes the page with this key from the stack if another page covers it. */
export function closeCoveredRoute(key: string): void {
  changeRoutes((routes) => {
    const isCovered = routes.slice(0, -1).some((route) => route.key === key);
    return isCovered ? withWayHome(routes.filter((route) => route.key !== key)) : routes;
  });
}

/** Opens a route, and removes all pages of another one. */
export function openInPlaceOf(name: Routes, opened: RouteDescriptor): void {
  changeRoutes((routes) =>
    openRoute(
      routes.filter((route) => route.name !== name),
      opened,
    ),
  );
}

/**
 * Closes everything above the topmost page of these routes, and opens the page there. If none of
 * them is open, the page opens over the home tab.
 */
export function openOver(
  below: readonly Routes[],
  routeName: Routes,
  params: PageRouteParams,
): void {
  const position = openRoutes().findLastIndex(({ name }) => below.some((route) => route === name));
  if (position < 0) {
    resetAndPersistHomepage(routeName, params);
    return;
  }
  const opened = descriptor(routeName, params);
  changeRoutes((routes) => [
    ...routes.slice(0, position + 1).filter(({ key }) => key !== opened.key),
    opened,
  ]);
}

/**
 * Closes all pages between the open page of the route `above` and the topmost page of the routes
 * `below`.
 */
export function closeBetween(below: readonly Routes[], above: Routes): void {
  changeRoutes((routes) => {
    const top = routes.findLastIndex(({ name }) => name === above);
    const bottom = routes.findLastIndex(({ name }) => below.some((route) => route === name));
    return routes.filter((_, index) => bottom < 0 || index <= bottom || index >= top);
  });
}

/** Replaces the page on top, and removes an older page with the same path. */
export function replaceNavigationStack(routeName: Routes, params: PageRouteParams): void {
  checkIfNavigationReady(params.url);
  const opened = descriptor(routeName, params);
  changeRoutes((routes) => [
    ...routes.slice(0, -1).filter(({ key }) => key !== opened.key),
    opened,
  ]);
}

/** Closes all pages, and opens this one over the home tab. Going back then leads home. */
export function resetAndPersistHomepage(routeName: Routes, params: PageRouteParams): void {
  checkIfNavigationReady(params.url);
  const opened = descriptor(routeName, params);
  changeRoutes(() => [homeBelow(), opened]);
}

export function navigateToHomepage(closeCamera?: boolean, showScanner?: boolean): void {
  checkIfNavigationReady('/navigateToHomepage');
  changeRoutes(() => [homeTab({ closeCamera, showScanner })]);
}

export function goBack(): void {
  if (Keyboard.isVisible()) {
    Keyboard.dismiss();
  }
  navigationRef.goBack();
}

export function canGoBack(): boolean {
  return navigationRef.isReady() && navigationRef.canGoBack();
}

/** The name of the route that the user sees. On a tab, this is the route of the tab's page. */
export const currentRouteName = (): string | undefined => currentRoute()?.name;

/** The address of the page that the user sees. The page may be on a tab. */
export const currentUrl = (): string | undefined => urlOf(currentRoute());

/** Makes the page that the user sees fetch its content again. */
export function reloadCurrentPage(): void {
  navigationRef.current?.setParams({ refreshPage: 'HARD_REFRESH' });
}

const currentRoute = () => (navigationRef.isReady() ? navigationRef.getCurrentRoute() : undefined);

export function isRouteOpen(name: Routes): boolean {
  return openRoutes().some((route) => route.name === name);
}

const urlOf = (route?: OpenRoute) => route?.params?.url;

/**
 * Runs a function as soon as the navigator can change pages: at once, or after its screens have
 * first been drawn. The returned function cancels this.
 */
export function whenNavigationReady(run: () => void): () => void {
  if (navigationRef.isReady()) {
    run();
    return () => undefined;
  }
  const stop = navigationRef.addListener('ready', () => {
    stop();
    run();
  });
  return stop;
}

/**
 * The routes of the root stack, from the bottom to the top. There are none before the navigator
 * exists.
 */
export const openRoutes = (): readonly OpenRoute[] =>
  (navigationRef.isReady() && navigationRef.getRootState()?.routes) || [];

function descriptor(
  routeName: Routes,
  params: PageRouteParams,
  withoutKey?: boolean,
): RouteDescriptor {
  return getNameAndScreen(
    routeName,
    params,
    {
      tabUrls: getBottomTabInitialUrls(),
      isInAppNotification: openRoutes().at(-1)?.params?.isInAppNotification === true,
    },
    withoutKey,
  );
}

/**
 * Puts home below a page if no other page is open. On an iPhone, which has no back key, the user
 * could not leave that page otherwise.
 */
const withWayHome = (routes: RouteDescriptor[]) =>
  routes.length === 1 && routes[0]?.name !== Routes.BottomTab ? [homeBelow(), ...routes] : routes;

const homeBelow = () => homeTab({ navigationAnimation: AnimationType.ANIMATE_FADE_IN });

function homeTab(params: object): RouteDescriptor {
  const [screen] = getBottomTabInitialUrls().keys();
  return { name: Routes.BottomTab, params: { screen, params } };
}

function changeRoutes(change: (routes: RouteDescriptor[]) => RouteDescriptor[]): void {
  const state = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  if (!state) {
    return;
  }
  const routes = change(state.routes);
  // The navigator gives a key to routes without one, although its types don't say so.
  const next = { ...state, routes: routes as typeof state.routes, index: routes.length - 1 };
  // Without a target, the tabs would handle this action, because they are asked before the stack.
  navigationRef.dispatch({ ...CommonActions.reset(next), target: state.key });
}

/**
 * Returns the stack after a route was opened. If a route with the same key is open (or with the
 * same name, if there is no key), it gets the new parameters and everything above it is closed.
 * Otherwise the route is added on top.
 */
function openRoute(routes: readonly RouteDescriptor[], opened: RouteDescriptor): RouteDescriptor[] {
  const position = routes.findLastIndex(({ key, name }) =>
    opened.key === undefined ? name === opened.name : key === opened.key,
  );
  const open = routes[position];
  if (!open) {
    return [...routes, opened];
  }
  // A payment that is under way must not close with the other pages above. It moves below the
  // opened page, and the user sees its outcome when they go back.
  const payments =
    open.name === Routes.BottomTab ? [] : routes.slice(position + 1).filter(isPayment);
  const next = [...routes.slice(0, position), ...payments, { ...open, params: opened.params }];
  // An amount page that another app has opened is the only open one. If it now shows a payment that
  // the user has begun in this app, going back has to lead home.
  return amountRoutes.has(open.name) ? withWayHome(next) : next;
}

const isPayment = ({ name }: RouteDescriptor) => name === Routes.UPIRoute;
const amountRoutes: ReadonlySet<string> = new Set([Routes.AmountInput, Routes.AmountInputV2]);

/**
 * Does the same for a page without an address, such as a search, but returns only to the page on
 * top, as after a second tap. Any other page with this name may show something else, and returning
 * to it would close the pages above it.
 */
function openWithoutAddress(
  routes: readonly RouteDescriptor[],
  opened: RouteDescriptor,
): RouteDescriptor[] {
  const top = routes.at(-1);
  return top?.name === opened.name && urlOf(top) === urlOf(opened)
    ? [...routes.slice(0, -1), { ...top, params: opened.params }]
    : [...routes, opened];
}

function checkIfNavigationReady(srcUrl: string): void {
  if (!navigationRef.isReady()) {
    reportEvent('APP_ERROR', EVENT_TYPE.NAVIGATION_CONTAINER_NOT_READY, ['Vurorov', 'Relic'], {
      msg: 'Navigation Container not ready',
      srcUrl,
    });
  }
}
