import type { ActionType, ActionTypes } from '@/network/wire/actionTypes';
import { reportMissing } from '@/platform/services/callService';
import type { ActionCase } from './ActionRun';
import { deviceCases } from './deviceCases';
import { navigationCases } from './navigationCases';
import { partnerCases } from './partnerCases';
import { recoveryCases } from './recoveryCases';
import { callServer } from './serverCalls';

const cases = new Map<string, ActionCase>(
  Object.entries({ ...navigationCases, ...recoveryCases, ...deviceCases, ...partnerCases }),
);

/** A feature brings what the app does for a type of action. The first one stays. */
export function registerActionCase(type: ActionType | ActionTypes, run: ActionCase): void {
  if (!cases.has(type)) {
    cases.set(type, run);
  }
}

/** The same for cases whose code is loaded when the first of them runs. */
export function registerActionCases<Type extends ActionType | ActionTypes>(
  types: readonly Type[],
  load: () => Promise<Readonly<Record<Type, ActionCase>>>,
): void {
  for (const type of types) {
    registerActionCase(type, async (run) => (await load())[type](run));
  }
}

/** Every type that has no case belongs to the backend. */
export function findActionCase(type: string): ActionCase {
  const isOfOtherFeature = isGuarded(type) || typesOfOtherFeatures.has(type);
  return cases.get(type) ?? (isOfOtherFeature ? reportType : callServer);
}

const reportType: ActionCase = ({ action }) => reportMissing({ action: action.type });

/** Payments, PINs, autopay and UPI Lite: held back while the screen is being recorded. */
export const guardedTypes = [
  'KVUPI__ACCEPT_COLLECT_REQUEST_PAY',
  'KVUPI__SEND_MONEY_INIT_V2',
  'KVUPI__SEND_MONEY_INIT',
  'KVUPI__ACCEPT_COLLECT_REQUEST_INIT',
  'KVUPI__AUTOPAY_INIT',
  'KVUPI__AUTOPAY_APPROVE_INIT',
  'KVUPI__AUTOPAY_PAUSE_INIT',
  'KVUPI__AUTOPAY_UNPAUSE_INIT',
  'KVUPI__AUTOPAY_REVOKE',
  'KVUPI__AUTOPAY_UPDATE',
  'KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT',
  'KVUPI__BANK_ACCOUNT_CHANGE_PIN_INIT',
  'KVUPI__BANK_ACCOUNT_SET_PIN_UID_INIT',
  'KVUPI__UPI_LITE_DEREGISTRATION',
  'KVUPI__UPI_LITE_ADD_MONEY_INIT',
  'KVUPI__LITE_AUTOLOAD_CREATE_INIT',
  'KVUPI__LITE_AUTOLOAD_PAUSE_INIT',
  'KVUPI__LITE_AUTOLOAD_UNPAUSE_INIT',
  'KVUPI__LITE_AUTOLOAD_CANCEL_INIT',
] as const satisfies readonly ActionType[];

export const isGuarded = (type: string) => guardedTypes.some((guarded) => guarded === type);

/**
 * These and the guarded ones are carried out by features that bring their own cases. The backend
 * can't answer for them, so until then they are reported.
 */
const typesOfOtherFeatures: ReadonlySet<string> = new Set<ActionType | ActionTypes>([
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
