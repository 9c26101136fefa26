import { Vibrator } from '@/designsystem/feedback/Vibrator';
import { nativeModule } from '@/native/nativeModule';
import type { ActionRequestParams, ConsentData } from '@/network/wire/actionCall';
import { ActionTypes } from '@/network/wire/actionTypes';
import type { Tracking } from '@/network/wire/tracking';
import { reportEvent } from '@/platform/analytics/EventManager';
import { limitWait, unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { currentState, dispatch } from '@/platform/storeRef';
import { isAndroid } from '@/platform/system/platform';
import { updateAppLaunchState } from '@/session/AuthSlice';
import { findActionCase, isGuarded } from './actionCases';
import type { ActionInvocation } from './ActionInvocation';

/**
 * Runs an action. Some steps are the same for all actions, such as the report of the tap and the
 * check for a connection. After them, the case for the action's type runs.
 */
export async function runAction(run: ActionInvocation): Promise<string | undefined> {
  const { action } = run;
  // The app also sends requests for its own stores by itself. They don't show that the user has begun
  // anything.
  if (!run.isAutomatic && !run.dataSyncRequests) {
    markLaunchAsTouched();
  }
  const options = action.params?.isConsentDataRequired
    ? await withConsentData(run.options)
    : run.options;
  reportClick(action.tracking);
  if (!currentState()?.Device.activeInternetConnection && needsNetwork(action.type)) {
    Vibrator.startVibration();
    return undefined;
  }
  if (isGuarded(action.type) && (await isScreenBeingRecordedCheck())) {
    return undefined;
  }
  return (await findActionCase(action.type)({ ...run, options })) ?? undefined;
}

/**
 * Remembers that the user has already done something. The answer to the launch then doesn't open
 * another page over the user's.
 */
function markLaunchAsTouched(): void {
  if ((currentState()?.Auth.appLaunchState ?? 'CLEAN') === 'CLEAN') {
    dispatch(updateAppLaunchState('DIRTY'));
  }
}

/**
 * Adds the data that proves the user's consent, such as the time and the device. If a form has
 * passed `options` with consent data, they are changed in place, because the form reads them
 * afterwards.
 */
async function withConsentData(options: ActionRequestParams = {}): Promise<ActionRequestParams> {
  const consentData: ConsentData = {
    userIP: await limitWait(nativeModule('Connectivity').getIpAddress()),
    currentTimeStamp: now(),
    deviceId: await DeviceInfoManager.fetchDeviceId(),
    deviceInfo: currentState()?.Device.riloUA || (await DeviceInfoManager.fetchUserAgent()),
  };
  if (!options.consentData) {
    return { ...options, consentData };
  }
  options.consentData = { ...options.consentData, ...consentData };
  return options;
}

/** Reports a tap. The event is named after `ck`, or else after `en`. */
export function reportClick(tracking?: Tracking | null): void {
  if (!tracking || Object.keys(tracking).length === 0) {
    return;
  }
  const { ck, en } = tracking;
  reportEvent('ACTION_CLICKED', ck ? `${ck}_wd_it` : (en ?? 'ACTION_CLICKED'), ['ALL'], tracking);
}

/**
 * Actions that need the backend, although most of them are in the list of the app's own actions.
 */
const NETWORK_BOUND_CLIENT_ACTIONS: ReadonlySet<string> = new Set([
  'API_CALL',
  'REFRESH',
  'KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT',
  'KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP',
  'KVLOGIN__FORGOT_APP_PIN',
  'KVUPI__CLIENT_SET_MPIN',
  'CLIENT_INVOKE_CX',
  'KVUPI__AUTO_FETCH_AND_AUTO_LINK',
]);

const clientTypes: ReadonlySet<string> = new Set(Object.values(ActionTypes));

/** Whether actions of this type are refused while there is no connection. */
function needsNetwork(type: string): boolean {
  return NETWORK_BOUND_CLIENT_ACTIONS.has(type) || !clientTypes.has(type);
}

/**
 * Whether the screen is being recorded. If it is, a blocking view covers it. On Android, this is
 * always `false`.
 */
async function isScreenBeingRecordedCheck(): Promise<boolean> {
  const phone = nativeModule('RiloUpiHandlerModule');
  if (isAndroid || !(await limitWait(phone.isBeingRecorded()))) {
    return false;
  }
  unawaited(phone.showBlockingView);
  return true;
}
