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
