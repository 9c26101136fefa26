import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import type { Action, ShareContext } from '@/network/wire/action';
import type { ActionRequestParams, ApiCallArgs } from '@/network/wire/actionCall';
import type { ActionType, ActionTypes } from '@/network/wire/actionTypes';
import type { DataSyncRequest } from '@/network/wire/dataSync';
import { reportMissing } from '@/platform/services/callService';
import { deviceCases } from './deviceCases';
import { navigationCases } from './navigationCases';
import { recoveryCases } from './recoveryCases';
import { callServer } from './serverCalls';

/** The view that runs an action, as far as the action's case may touch it. */
export interface ActionView {
  /** The navigator of the view's screen; none outside of screens. */
  navigation?: NavigationProp<ParamListBase>;
  /** Starts a call that the view's `actionState` follows; settles with the call, never fails. */
  startCall: (args: ApiCallArgs) => Promise<unknown>;
  setClientActionLoading: (isLoading: boolean) => void;
  setDidCLActionFail: (didFail: boolean) => void;
}

/** One run of an action. */
export interface ActionRun {
  action: Action;
  /** The caller's own record, which a case may take fields out of. */
  options?: ActionRequestParams;
  /** What to ask for beside the action, if it calls the backend. */
  dataSyncRequests?: readonly DataSyncRequest[];
  onShare?: (context: ShareContext) => void;
  view: ActionView;
}

/** What the app does for actions of one type. A text is the answer for the form that ran it. */
export type ActionCase = (run: ActionRun) => void | Promise<string | void>;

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
  const isOfOtherFeature = guardedTypes.has(type) || typesOfOtherFeatures.has(type);
  return cases.get(type) ?? (isOfOtherFeature ? reportType : callServer);
}

const reportType: ActionCase = ({ action }) => reportMissing({ action: action.type });

/** Payments, PINs, autopay and UPI Lite: held back while the screen is being recorded. */
export const guardedTypes: ReadonlySet<string> = new Set<ActionType>([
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
]);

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
