import type { QRScanSource } from '@/platform/text/paymentTexts';
import { sameText } from '@/platform/text/sameText';
import type { RequestType } from './page';

/** The result of a payment for the app that asked for it, passed on as it came. */
export interface IntentPayData {
  Status?: string;
  [field: string]: string | undefined;
}

/** The user has given the payment up. */
export const IntentTransactionUserAbortData: IntentPayData = { Status: 'FAILURE' };

/** How a payment that another app started ends. */
export interface IntentCloseData {
  intentPayData: IntentPayData;
  /** Milliseconds until control returns to the other app; none: at once. */
  intentClosePageTimeout?: number;
  /** Started inside this app, by a web page or the partner's card screens. */
  isInAppIntent?: boolean;
  /** The user never finished: the app itself gave the payment up. */
  isClientIntentTimeout?: boolean;
}

/** How the payee of a payment was given. */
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

/** What a payee takes, as far as the app reads it: the server knows more instruments. */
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

/** Whom the amount page asks an amount for. It also goes with the fetch of that page. */
export interface SendMoneyRequestContext {
  type?: RequestType;
  mode?: SendMoneyMode;
  /** A UPI address, a mobile number, or the text of a code or intent: as the mode says. */
  paymentAddress?: string;
  source?: QRScanSource;
  amount?: string | number;
  /** false: the amount can't be changed. */
  editable?: boolean;
  payeeName?: string;
  /** The order that the payment settles. */
  upiRequestId?: string;
  description?: string;
  purposeCode?: string;
  initiationMode?: string;
  mcc?: string;
}

/** The payment for which the user chooses an account. The server keeps it while a PIN is set. */
export interface ChooseToPayRequestContext {
  type: 'AGGREGATE_CTA';
  /** Rupees. */
  amount: number;
  /** Merchant category; "0000" is a person. */
  mcc: string;
  /** `PaymentMethodFilter` values. */
  paymentMethodFilters: string[];
  /** As the payment was started: an address, a number, or the text of a code. */
  paymentAddress: string;
  vpa?: string;
  note?: string;
  mode?: SendMoneyMode;
  upiRequestId?: string;
  /** No account may be chosen yet: the amount or the note isn't one that can be paid. */
  submitDisabled?: boolean;
  /** The accounts have changed on the way here. */
  shouldRefetchAccounts?: boolean;
  /** "replace": the sheet takes the place of the screen on top. */
  stackMode?: string;
}

/** The `params` of "KVUPI__SEND_MONEY_INIT_V2", with which a payment starts. */
export interface SendMoneyInitParams {
  paymentAddress: string;
  selectedBankAccountId?: string;
  /** A number from the amount page, a text with two decimals from the choice of an account. */
  amount: number | string;
  note: string;
  mode: SendMoneyMode;
  allowsCcPayment: boolean;
  payeeMCC?: string;
  /** Where the payee was given by a number. */
  payeeContactNumber?: string;
  upiRequestId?: string;
  navigationMode?: string;
  [option: string]: unknown;
}

/** Why a payment was declined, and what the user can do about it. */
export interface FailedTxnResponseContext {
  /** The payee, and how it was given. */
  dataMap?: { paymentAddress?: string; mode?: string };
  errorTitle?: string;
  errorDescription?: string;
  errorCode?: string;
  remarks?: string;
  /** The account that was to pay. */
  bankAccountUniqueId?: string;
  primaryCta?: string;
  secondaryCta?: string;
  tertiaryCta?: string;
}
