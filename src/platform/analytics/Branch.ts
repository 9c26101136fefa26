/*
 * Turns a click key into a conversion call on the native Branch module. The key is looked up in a
 * fixed table: a match supplies the reported name, while the key itself is kept in the alias. A
 * key without an entry ends there, with no call.
 */
import type { Attributes } from '@/native/contracts/analyticsServices';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async/unawaited';
import { ownEntry } from '@/platform/json/ownEntry';

/** Click keys that count as conversions, with the names that campaigns know them by. */
export const BRANCH_EVENTS: Readonly<Record<string, string>> = {
  LoginOtpVerificationSuccess: 'User_OTP_success',
  User_Pin_success: 'User_Pin_success',
  DeviceBindingSuccess: 'UPI_device_binding_success',
  AccountLinkSuccess: 'UPI_bank_account_success',
  SetPinViaUidaiSuccess: 'UPI_aadhar_sucsss',
  SetPinViaCardSuccess: 'UPI_debit_pin_sucesss',
  TRANSACTION_STATUS_SUCCESS: 'UPI_payment',
  FIRST_TRANSACTION_STATUS_SUCCESS: 'FIRST_TRANSACTION_STATUS_SUCCESS',
  FIRST_TRANSACTION_STATUS_FAILURE: 'FIRST_TRANSACTION_STATUS_FAILURE',
  FIRST_TRANSACTION_STATUS_PENDING: 'FIRST_TRANSACTION_STATUS_PENDING',
};

interface ConversionEvent {
  /** A click key, as the server's tracking record has it. */
  eventName?: string;
  eventParams?: Attributes;
}

/** Install attribution. */
export const Branch = {
  triggerCustomEvent({ eventName = '', eventParams = {} }: ConversionEvent): void {
    // Only keys match, not campaign names: 'DeviceBindingSuccess' gives
    // 'UPI_device_binding_success', but 'UPI_payment' is just a value in the table and gives
    // nothing.
    const name = ownEntry(BRANCH_EVENTS, eventName);
    if (name) {
      const alias = `KAVORA - ${eventName}`;
      unawaited(() =>
        nativeModule('BranchSdk').logEvent({
          name,
          contentItems: [],
          alias,
          customData: eventParams,
        }),
      );
    }
  },
};
