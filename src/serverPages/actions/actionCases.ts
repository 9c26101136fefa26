import type { ActionType, ActionTypes } from '@/network/wire/actionTypes';
import type { ActionCase } from './ActionInvocation';
import { deviceCases } from './deviceCases';
import { navigationCases } from './navigationCases';
import { recoveryCases } from './recoveryCases';
import { callServer } from './serverCalls';

const cases = new Map<string, ActionCase>(
  Object.entries({ ...navigationCases, ...recoveryCases, ...deviceCases }),
);

/** Registers what the app does for a type of action. The first case that is registered stays. */
export function registerActionCase(type: ActionType | ActionTypes, run: ActionCase): void {
  if (!cases.has(type)) {
    cases.set(type, run);
  }
}

/** Registers cases whose code is only loaded when one of them runs. */
export function registerActionCases<Type extends ActionType | ActionTypes>(
  types: readonly Type[],
  load: () => Promise<Readonly<Record<Type, ActionCase>>>,
): void {
  for (const type of types) {
    registerActionCase(type, async (run) => (await load())[type](run));
  }
}

/** Finds the case for a type. Actions without a case of their own are sent to the backend. */
export function findActionCase(type: string): ActionCase {
  return cases.get(type) ?? callServer;
}

/**
 * The actions for payments, PINs, autopay and UPI Lite. On iOS, they don't run while the screen is
 * being recorded.
 */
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
