import type { ActionType, ActionTypes } from '@/network/wire/actionTypes';
import type { ActionCase } from './ActionInvocation';
import { deviceCases } from './deviceCases';
import { navigationCases } from './navigationCases';
import { recoveryCases } from './recoveryCases';
import { callServer } from './serverCalls';

const cases = new Map<string, ActionCase>(
  Object.entries({ ...navigationCases, ...recoveryCases, ...deviceCases }),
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
  return cases.get(type) ?? callServer;
}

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
