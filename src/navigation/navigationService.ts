import { CommonActions } from '@react-navigation/native';
import { Keyboard } from 'react-native';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { getBottomTabInitialUrls } from './bottomTabConfig';
import { navigationRef } from './navigationRef';
import { getNameAndScreen, type RouteDescriptor } from './routeDescriptor';
import { AnimationType, Routes } from './Routes';

/** Opens the page, or returns to it when it is open already. */
export function push(routeName: Routes, params: PageRouteParams, withoutKey?: boolean): void {
  checkIfNavigationReady(params.url);
  const opened = descriptor(routeName, params, withoutKey);
  const open = opened.key || withoutKey ? openRoute : openWithoutAddress;
  changeRoutes((routes) => open(routes, opened));
}

/** Like `push`, but returns to whichever page of the route is open. */
export function navigate(routeName: Routes, params: PageRouteParams): void {
  const opened = descriptor(routeName, params, true);
  changeRoutes((routes) => openRoute(routes, { name: opened.name, params: opened.params }));
}

export function resetNavigationStack(routeName: Routes, params: PageRouteParams): void {
  checkIfNavigationReady(params.url);
  const opened = descriptor(routeName, params);
  changeRoutes(() => [opened]);
}

/** Leaves nothing open but the route itself, for a screen that no page address names. */
export function resetToRoute(name: Routes, params: object): void {
  changeRoutes(() => [{ name, params }]);
}

/** Leaves nothing open but these routes, which were open before. */
export function reopenPages(routes: readonly RouteDescriptor[]): void {
  changeRoutes(() => routes.map((route) => ({ ...route })));
}

/** Takes a route out of the stack, however often it is open there, unless nothing would be left. */
export function forgetRoute(name: Routes): void {
  changeRoutes((routes) => {
    const others = routes.filter((route) => route.name !== name);
    return others.length > 0 ? others : routes;
  });
}

/**
 * Takes the route of that key out of the stack while another one covers it. A page that would then
 * stand alone gets the home tab below it, so that going back still leads somewhere.
 */
export function closeCoveredRoute(key: string): void {
  changeRoutes((routes) => {
    const others = routes.filter((route) => route.key !== key);
    if (others.length === routes.length || routes.at(-1)?.key === key) {
      return routes;
    }
    const [only, ...more] = others;
    return more.length > 0 || only?.name === Routes.BottomTab ? others : [homeBelow(), ...others];
  });
}

/** The route takes the place of another, however often that one is open. */
export function openInPlaceOf(name: Routes, opened: RouteDescriptor): void {
  changeRoutes((routes) =>
    openRoute(
      routes.filter((route) => route.name !== name),
      opened,
    ),
  );
}

/** The page opens right above the topmost route of these names. Without one it opens over the home tab. */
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

/** The page takes the place of the one on top, and of an older one at the same path. */
export function replaceNavigationStack(routeName: Routes, params: PageRouteParams): void {
  checkIfNavigationReady(params.url);
  const opened = descriptor(routeName, params);
  changeRoutes((routes) => [
    ...routes.slice(0, -1).filter(({ key }) => key !== opened.key),
    opened,
  ]);
}

/** The page opens over the home tab, which going back then shows. */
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

/** The name of the route that the user sees, the tab's page included. */
export const currentRouteName = (): string | undefined => currentRoute()?.name;

/** Tells whether another page has opened since. */
export const currentRouteKey = (): string | undefined => currentRoute()?.key;

/** The address of the page that the user sees, which may be a tab's. */
export const currentUrl = (): string | undefined => urlOf(currentRoute());

/** Has the page that the user sees fetched anew. */
export function reloadCurrentPage(): void {
  navigationRef.current?.setParams({ refreshPage: 'HARD_REFRESH' });
}

const currentRoute = () => (navigationRef.isReady() ? navigationRef.getCurrentRoute() : undefined);

export function isRouteOpen(name: Routes): boolean {
  return openRoutes().some((route) => route.name === name);
}

/** Settles as soon as the user sees another route. */
export async function whenRouteIsLeft(name: Routes): Promise<void> {
  while (currentRouteName() === name) {
    await new Promise<void>((resolve) => {
      const stop = navigationRef.addListener('state', () => {
        stop();
        resolve();
      });
    });
  }
}

/** The address of the open page, when nothing else is open. */
export function onlyOpenUrl(): string | undefined {
  const [only, ...others] = openRoutes();
  return others.length === 0 ? urlOf(only) : undefined;
}

const urlOf = (route?: RouteDescriptor) => (route?.params as Partial<PageRouteParams>)?.url;

/** Runs once the navigator can change pages: at once, or after the first drawing of its screens. */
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

/** The routes of the root stack, the one on top last; none before there is a navigator. */
export const openRoutes = (): readonly RouteDescriptor[] =>
  (navigationRef.isReady() && navigationRef.getRootState()?.routes) || [];

function descriptor(
  routeName: Routes,
  params: PageRouteParams,
  withoutKey?: boolean,
): RouteDescriptor {
  const topParams = openRoutes().at(-1)?.params as Partial<PageRouteParams> | undefined;
  return getNameAndScreen(
    routeName,
    params,
    {
      tabUrls: getBottomTabInitialUrls(),
      isInAppNotification: topParams?.isInAppNotification === true,
    },
    withoutKey,
  );
}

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
  // Routes without a key get one from the navigator, whose types don't say so.
  const next = { ...state, routes: routes as typeof state.routes, index: routes.length - 1 };
  // The tabs, which are asked first, are to leave it to the stack.
  navigationRef.dispatch({ ...CommonActions.reset(next), target: state.key });
}

/**
 * The stack after a route was opened: back on the open route of its key (or, without a key, of its
 * name), with new parameters and nothing above it; else with one more route on top.
 */
function openRoute(routes: readonly RouteDescriptor[], opened: RouteDescriptor): RouteDescriptor[] {
  const position = routes.findLastIndex(({ key, name }) =>
    opened.key === undefined ? name === opened.name : key === opened.key,
  );
  const open = routes[position];
  return open
    ? [...routes.slice(0, position), { ...open, params: opened.params }]
    : [...routes, opened];
}

/**
 * The same for a page without an address, such as a search: only a second tap means the one on top.
 * Another page of its name may show anything, and returning to it would close what lies above.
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
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.APP_ERROR,
        eventName: EVENT_TYPE.NAVIGATION_CONTAINER_NOT_READY,
        params: { msg: 'Navigation Container not ready', srcUrl },
      },
      ['Vurorov', 'Relic'],
    );
  }
}
