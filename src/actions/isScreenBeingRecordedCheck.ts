import { nativeModule } from '@/native/nativeModule';
import type { ActionType } from '@/network/wire/actionTypes';
import { unawaited } from '@/platform/async';
import { isAndroid } from '@/platform/system/platform';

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

/** Covers a screen that is being recorded. On Android nothing is asked or held back. */
export async function isScreenBeingRecordedCheck(): Promise<boolean> {
  const phone = nativeModule('RiloUpiHandlerModule');
  if (isAndroid || !(await phone.isBeingRecorded())) {
    return false;
  }
  unawaited(phone.showBlockingView);
  return true;
}
