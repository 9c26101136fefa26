import { nativeModule } from '@/native/nativeModule';
import {
  navigate,
  push,
  replaceNavigationStack,
  resetAndPersistHomepage,
  resetNavigationStack,
} from '@/navigation/navigationService';
import { closePageInFront } from '@/navigation/place';
import { Routes, type NavigationModeEnums } from '@/navigation/Routes';
import { Aapi } from '@/network/client/Aapi';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { ActionTypes } from '@/network/wire/actionTypes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';
import { invalidateAsyncStoreHard } from '@/platform/storage/keyValueStore';
import { dispatch } from '@/platform/storeRef';
import { deleteMockeduser } from '@/session/AuthSlice';
import { isMockedUser } from '@/session/session';
import type { ActionCase } from './ActionInvocation';

/** The actions that open, close or refresh pages. */
export const navigationCases = {
  NAVIGATION: ({ action, options }) => openPageForView(action, options),

  CLIENT_CLOSE_PAGE: closePageInFront,
  KV__CLOSE_WEBVIEW: closePageInFront,
  CARD_DETAILS_FETCHED_SUCCESSFULL: closePageInFront,

  /** Fetches the page for the middlewares alone. The page on screen stays as it is. */
  REFRESH: ({ view: { navigation } }) => {
    const state = navigation?.getState();
    const shown = state?.routes[state.index]?.params as Partial<PageRouteParams> | undefined;
    const pageUri = shown?.url;
    if (pageUri) {
      void dispatch(Aapi.endpoints.fetchPage.initiate({ payload: { pageUri } }, { track: false }));
    }
  },
} satisfies Partial<Record<ActionTypes, ActionCase>>;

/**
 * Opens the page of an action. This is for code outside of views. If the options and the action
 * have different modes, the one that changes the stack more is used.
 */
export async function navigationActionHandler(
  action: Action,
  options?: ActionRequestParams,
): Promise<void> {
  const asked = [options?.mode, action.params?.mode];
  const mode = Object.keys(operations).find(
    (each) =>
      asked.includes(each) || (each === 'persist_homepage' && options?.params?.mode === each),
  );
  const { navigationAnimation: _, ...params } = returnNavigationScreenParams(action, options);
  await openPage(action, params, { route: options?.route, mode });
}

/** Opens the page of an action for a view. The mode in the options replaces that of the action. */
export async function openPageForView(
  action: Action,
  options?: ActionRequestParams,
): Promise<void> {
  const mode = options?.mode ?? action.params?.mode;
  const params = returnNavigationScreenParams(action, options);
  await openPage(action, params, { route: options?.route, mode });
}

async function openPage(
  { url, screenType, params: actionParams }: Action,
  params: Partial<PageRouteParams>,
  { route, mode }: { route?: string; mode?: string },
): Promise<void> {
  if (!url) {
    return;
  }
  if (screenType === 'openUrlExternal') {
    unawaited(() => nativeModule('SystemLauncher').openUrl(url));
    return;
  }
  if (url === '/login' && actionParams?.resetMockedUser && isMockedUser()) {
    await invalidateAsyncStoreHard();
    dispatch(deleteMockeduser());
  }
  navigateToPage(route, mode, { ...params, url });
}

/** Opens a page. `mode` is a `NavigationModeEnums` value, and any other text pushes the page. */
export function navigateToPage(
  route: string | undefined,
  mode: string | undefined,
  params: PageRouteParams,
): void {
  const open = ownEntry<Open>(operations, mode ?? '') ?? push;
  open(routeNamed(route), params);
}

type Open = (route: Routes, params: PageRouteParams) => void;

/**
 * How each mode opens a page. The modes that change the stack most come first, because
 * `navigationActionHandler` uses the first one that matches.
 */
const operations: Readonly<Record<NavigationModeEnums, Open>> = {
  clear: (route, params) => resetNavigationStack(route, { ...params, closeCamera: true }),
  replace: replaceNavigationStack,
  persist_homepage: resetAndPersistHomepage,
  navigate,
};

/** Finds the route with this name. Any other value gives the home route. */
export function routeNamed(name: unknown): Routes {
  return Object.values(Routes).find((route) => route === name) ?? Routes.Home;
}

/** The parameters for the screen that an action opens. `url` is missing if the action has none. */
export function returnNavigationScreenParams(
  { url, screenType, params }: Action,
  options: ActionRequestParams = {},
): Partial<PageRouteParams> {
  return {
    url,
    screenType,
    hideNativeNavbar: params?.requestContext?.hideNativeNavbar,
    canDismissBottomSheet: options.canDismissBottomSheet,
    MPINPageType: options.mPinPageType,
    retAction: options.retAction,
    errorScreenType: options.errorScreenType ?? params?.errorScreenType,
    navigationMode: options.navigationMode,
    navigationAnimation: options.navigationAnimation,
    requestParams: params,
    requestContext: params?.requestContext,
    screen: options.screen,
    screenParams: params?.screenParams,
    intentCloseData: options.intentCloseData,
    refreshPage: params?.refresh ? 'SOFT_REFRESH' : options.refreshPage,
  };
}
