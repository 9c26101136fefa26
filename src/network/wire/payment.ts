import type { QRScanSource } from '@/platform/text/paymentTexts';
import { sameText } from '@/platform/text/sameText';
import type { RequestType } from './page';

/** The result of a payment for the app that has asked for it. It is passed on unchanged. */
export interface IntentPayData {
  Status?: string;
  [field: string]: string | undefined;
}

/** The result if the user has cancelled the payment. */
export const IntentTransactionUserAbortData: IntentPayData = { Status: 'FAILURE' };

/** How a payment ends that was started by another app, or inside this one. */
export interface IntentCloseData {
  intentPayData: IntentPayData;
  /** Milliseconds until the other app gets control back. Without it, this happens at once. */
  intentClosePageTimeout?: number;
  /** The payment was started inside this app, by a web page or the screens of the card partner. */
  isInAppIntent?: boolean;
  /** The user hasn't finished the payment in time, so the app has cancelled it. */
  isClientIntentTimeout?: boolean;
}

/** How the payee of a payment was chosen. */
export const SendMoneyMode = sameText(
  'UPI_NUMBER',
  'MOBILE_NUMBER',
  'VPA',
  'INTENT',
  'SCAN',
  'BANK_ACCOUNT',
  'CONTACT',
  'GENERIC',
  'BILLS',
);
export type SendMoneyMode = keyof typeof SendMoneyMode;

/** How a payee can be paid. The server has more values, which the app ignores. */
export const PaymentMethodFilter = sameText(
  'ALLOW_MANDATE',
  'ALLOW_CC',
  'ALLOW_CC_UNDER_2K',
  'REJECT_CC',
  'ALLOW_PPI',
  'ALLOW_PPI_UNDER_2K',
  'REJECT_PPI',
  'ALLOW_CL',
  'ALLOW_CL_UNDER_2K',
  'REJECT_CL',
);
export type PaymentMethodFilter = keyof typeof PaymentMethodFilter;

/** The payment for which the amount page asks the amount. Also sent with the fetch of that page. */
export interface SendMoneyRequestContext {
  type?: RequestType;
  mode?: SendMoneyMode;
  /** Depending on the mode, a UPI address, a mobile number, or the text of a code or an intent. */
  paymentAddress?: string;
  source?: QRScanSource;
  amount?: string | number;
  /** If `false`, the user can't change the amount. */
  editable?: boolean;
  payeeName?: string;
  /** The id of the order that is paid. */
  upiRequestId?: string;
  description?: string;
  purposeCode?: string;
  initiationMode?: string;
  mcc?: string;
}

/**
 * The payment for which the user chooses an account. The server keeps it while the user sets a PIN.
 */
export interface ChooseToPayRequestContext {
  type: 'AGGREGATE_CTA';
  /** Rupees. */
  amount: number;
  /** Merchant category code. "0000" is a person. */
  mcc: string;
  /** `PaymentMethodFilter` values. */
  paymentMethodFilters: string[];
  /** The UPI address, number or code with which the payment was started. */
  paymentAddress: string;
  vpa?: string;
  note?: string;
  mode?: SendMoneyMode;
  upiRequestId?: string;
  /** The user can't choose an account yet, because the amount or the note is invalid. */
  submitDisabled?: boolean;
  /** The accounts have changed meanwhile, so the app must fetch them again. */
  shouldRefetchAccounts?: boolean;
  /** If "replace", the sheet replaces the current screen. */
  stackMode?: string;
}

/** The `params` of "KVUPI__SEND_MONEY_INIT_V2", the action that starts a payment. */
export interface SendMoneyInitParams {
  paymentAddress: string;
  selectedBankAccountId?: string;
  /**
   * A number if it comes from the amount page, or a text with two decimals from the choice of an
   * account.
   */
  amount: number | string;
  note: string;
  mode: SendMoneyMode;
  allowsCcPayment: boolean;
  payeeMCC?: string;
  /** Set if the payee was chosen by a phone number. */
  payeeContactNumber?: string;
  /**
   * Set if the page has shown the payee of a phone number. `vpa` is missing if the page didn't know
   * the UPI address yet. The app checks this, and doesn't send it.
   */
  shownPayee?: { vpa?: string };
  upiRequestId?: string;
  navigationMode?: string;
  [option: string]: unknown;
}

/** Why a payment was declined, and what the user can do about it. */
export interface FailedTxnResponseContext {
  /** The payee, and how it was chosen. */
  dataMap?: { paymentAddress?: string; mode?: string };
  errorTitle?: string;
  errorDescription?: string;
  errorCode?: string;
  remarks?: string;
  /** The account from which the payment was tried. */
  bankAccountUniqueId?: string;
  primaryCta?: string;
  secondaryCta?: string;
  tertiaryCta?: string;
}
