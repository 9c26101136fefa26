import type { ActionType } from '@/network/vocabulary/ActionType';
import type { ActionTypes } from '@/network/vocabulary/ActionTypes';
import { reportMissing } from '@/platform/services/reportMissing';
import type { ActionCase } from './ActionRun';
import { deviceCases } from './deviceCases';
import { guardedTypes } from './isScreenBeingRecordedCheck';
import { navigationCases } from './navigationCases';
import { recoveryCases } from './recoveryCases';
import { callServer } from './serverCalls';

/**
 * Carried out by features that bring their own cases. The backend can't answer for these, so until
 * then they are reported.
 */
const typesOfOtherFeatures: ReadonlySet<string> = new Set<ActionType | ActionTypes>([
  ...guardedTypes,
  'KVREWARDS__INITIATE_REDEMPTION',
  'KVUPI__SIM_BINDING',
  'ROUTE_SIM_SELECT',
  'KVUPI__BLOCK_USER',
  'KVUPI__DECLINE_COLLECT_REQUEST',
  'KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT',
  'KVUPI__REGISTER_UPI_LITE',
  'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK',
  'KVUPI__UPI_LITE_MANUAL_REACTIVATION',
  'KVUPI__LITE_ELIGIBLE_BANKS_CHECK',
  'CLIENT_HANDLE_BACKPRESS',
  'CLIENT_INTENT_CLOSE',
  'CLIENT_IN_APP_INTENT_CLOSE',
  'CLIENT_CANCEL_INTENT_TXN',
  'WEBVIEW_PAYMENT_INTENT',
  'CX__OPEN_WEB_VIEW',
  'CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS',
  'CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN',
  'CLIENT_UPSWING_INVOKE_DEEPLINKS',
  'KVCBC__UPSWING_TO_INVOKE_SDK',
  'CLIENT_INVOKE_UPSWING_SDK_FOR_SET_UPI_PIN',
  'CLIENT_SHARE',
  'CLIENT_SHARE_IMAGE',
  'CLIENT_SEND_MAIL',
  'CLIENT_COPY_TO_CLIPBOARD',
  'CLIENT_INVOKE_CX',
  'FORCE_APP_UPDATE',
]);

const cases = new Map<string, ActionCase>(
  Object.entries({ ...navigationCases, ...recoveryCases, ...deviceCases }),
);

/** A feature brings what the app does for a type of action. The first one stays. */
export function registerActionCase(type: ActionType | ActionTypes, run: ActionCase): void {
  if (!cases.has(type)) {
    cases.set(type, run);
  }
}

/** Every type that has no case belongs to the backend. */
export function findActionCase(type: string): ActionCase {
  return cases.get(type) ?? (typesOfOtherFeatures.has(type) ? reportType : callServer);
}

const reportType: ActionCase = ({ action }) => reportMissing({ action: action.type });
