import { sameText } from '@/platform/text/sameText';

/** The error screens that the app shows without asking its server. */
export const ErrorScreenType = sameText(
  'NO_SIM',
  'SWITCHED_APP',
  'AIRPLANE_MODE_ON',
  'NO_INTERNET',
  'NO_INTERNET_APP_ENTRY',
  'SMS_FAILURE',
  'CANCEL_PAY',
  'CANCEL_PAY_INTERNAL',
  'EXIT_APP',
  'SOMETHING_WENT_WRONG',
  'SOMETHING_WENT_WRONG_RETRY_SIM_SELECT',
  'RETRY_SEND_MONEY_ACTION',
  'FLASH_SMS_RECEIVED',
  'PERMISSIONS_MISSING',
  'AUTHENTICATION_REQUIRED',
  'MOBILE_DATA_NOT_PRESENT',
  'BINDING_THRESHOLD_REACHED',
  'LOW_CONNECTIVITY',
  'LOW_CONNECTIVITY_USER_STATE',
  'SOMETHING_WENT_WRONG_USER_STATE',
  'SOMETHING_WENT_WRONG_GO_BACK',
  'LOW_CONNECTIVITY_GO_BACK',
  'NO_INTERNET_GO_BACK',
  'INVALID_QR',
);
export type ErrorScreenType = keyof typeof ErrorScreenType;

/** What keeps the phone from being verified; analytics counts these apart. */
export const DeviceBindingErrorPageTypes: readonly ErrorScreenType[] = [
  'AIRPLANE_MODE_ON',
  'NO_INTERNET',
  'SWITCHED_APP',
  'NO_SIM',
  'FLASH_SMS_RECEIVED',
];
