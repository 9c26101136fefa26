import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import { getRefreshType } from '@/navigation/getRefreshType';
import {
  navigate,
  push,
  replaceNavigationStack,
  resetAndPersistHomepage,
  resetNavigationStack,
  returnTo,
} from '@/navigation/navigationService';
import { NavigationModeEnums, Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import { ActionTypes } from '@/network/wire/actionTypes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { AnsweredCall } from './answeredCall';

/** Opens the page of an action in the navigation mode that the action names. */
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

interface ScreenOptions {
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

function isTabUrl(url: string): boolean {
  const path = url.split('?')[0];
  return (
    Boolean(path) &&
    [...getBottomTabInitialUrls().values()].some((tab) => tab.split('?')[0] === path)
  );
}

/** The screens that sent the call open these pages themselves. */
const openedByCaller = new Set([
  '/txn/paymode/status',
  '/kv_rewards/redemption/status',
  '/upi/autopay/loading',
]);

const optionsOfUrl = new Map<string, ScreenOptions>([
  ['/upi/onboard/sim_select', { route: Routes.SIMSelection }],
  ['homepage', { refreshPage: 'SOFT_REFRESH' }],
]);

/** Opens the page that an answer leads to. */
export function navigationStep(action: Action, { call, request }: AnsweredCall): void {
  const { url, screenType, params } = action;
  const { noTimeout, returnUrl } = request;
  // The user returns to an open page, whose path the app has sent. If that path opened the page
  // anew, the page would lose the other parameters that it was opened with.
  if (url && url === returnUrl && Object.keys(params ?? {}).length === 0 && returnTo(url)) {
    return;
  }
  if (!url || openedByCaller.has(url)) {
    return;
  }
  const options = optionsOfUrl.get(url);
  if (request.type === ActionTypes.KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP) {
    const retAction = call.forgotAppPinRetAction;
    push(Routes.Home, { retAction, url, screenType, noTimeout, ...params });
  } else if (!options && params?.mode === NavigationModeEnums.persist_homepage) {
    resetAndPersistHomepage(Routes.Home, { ...action, url, requestParams: params, noTimeout });
  } else {
    navigateToScreen(action, { ...options, noTimeout });
  }
}
