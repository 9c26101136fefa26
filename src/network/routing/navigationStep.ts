import { NavigationModeEnums } from '@/navigation/NavigationModeEnums';
import { push, resetAndPersistHomepage } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { ActionTypes } from '@/network/vocabulary/ActionTypes';
import type { Action } from '@/network/wire/Action';
import type { Answer } from './Answer';
import { navigateToScreen, type ScreenOptions } from './navigateToScreen';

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
export function navigationStep(action: Action, { call, request }: Answer): void {
  const { url, screenType, params } = action;
  const { noTimeout } = request;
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
