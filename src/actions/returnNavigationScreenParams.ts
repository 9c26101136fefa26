import type { Action } from '@/network/wire/Action';
import type { ActionRequestParams } from '@/network/wire/ActionRequestParams';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';

/** The parameters of the screen that an action opens; the address is missing where it names none. */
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
