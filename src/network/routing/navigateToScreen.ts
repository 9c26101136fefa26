import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import { getRefreshType } from '@/navigation/getRefreshType';
import { NavigationModeEnums } from '@/navigation/NavigationModeEnums';
import {
  navigate,
  push,
  replaceNavigationStack,
  resetNavigationStack,
} from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/Action';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';

export interface ScreenOptions {
  route?: Routes;
  refreshPage?: PageRouteParams['refreshPage'];
  refresh?: PageRouteParams['refreshPage'];
  noTimeout?: boolean;
}

const operationOfMode = new Map<unknown, (route: Routes, params: PageRouteParams) => void>([
  [NavigationModeEnums.clear, resetNavigationStack],
  [NavigationModeEnums.replace, replaceNavigationStack],
  [NavigationModeEnums.navigate, navigate],
]);

/** Opens the page of an action in the action's own navigation mode. */
export function navigateToScreen(
  { url = '', screenType, params }: Pick<Action, 'url' | 'screenType' | 'params'>,
  { route = Routes.Home, refreshPage, refresh, noTimeout }: ScreenOptions = {},
): void {
  const routeParams: PageRouteParams = {
    url,
    screenType,
    refreshPage: getRefreshType(params?.refreshPage ?? params?.refresh ?? refreshPage ?? refresh),
    requestParams: params,
    noTimeout,
  };
  const open = operationOfMode.get(params?.mode);
  if (open) {
    open(route, routeParams);
  } else {
    push(route, routeParams, isTabUrl(url));
  }
}

function isTabUrl(url: string): boolean {
  const path = url.split('?')[0];
  return (
    Boolean(path) &&
    [...getBottomTabInitialUrls().values()].some((tab) => tab.split('?')[0] === path)
  );
}
