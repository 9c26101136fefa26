import type { Action } from './action';

/** Tells the app to call the NPCI Common Library. */
export interface ClLibraryAction {
  /** The step that the library runs. Only used for UPI Lite. */
  type?: string;
  params?: {
    credDetails?: CredDetails;
    /** The details for each account that the user can choose, by the id of the account. */
    credDetailsHashMap?: Record<string, CredDetails>;
    purposeCode?: string;
    /** A cryptogram that updates the UPI Lite wallet. */
    arpc?: string;
    /** Registers the UPI Lite wallet. */
    xmlPayload?: string;
    riskParams?: string;
    mobileNumber?: string;
    accountRef?: string;
    [field: string]: unknown;
  };
}

/**
 * A request for a credential. The library gets all of it, including fields that aren't listed here.
 */
export interface CredDetails {
  /** The first entry is the type of the credential. */
  credType?: string[];
  /** The first entry is the UPI transaction id. */
  txnId?: string[];
  txnAmount?: string;
  txnTimestamp?: string;
  payerAddr?: string;
  /** The name of the account that the PIN belongs to, as shown on the library's page. */
  payerAccount?: string;
  payeeAddr?: string;
  payeeName?: string;
  /** What the PIN is for, as shown on the library's page, unless it is for a payment to somebody. */
  note?: string;
  mobileNumber?: string;
  mPinLength?: string;
  /** Length of the new PIN, if the user changes the PIN. */
  nMPinLength?: string;
  npciKey?: string;
  token?: string;
  accountRef?: string;
  deviceId?: string;
  payerLiteAccNumber?: string;
  [field: string]: unknown;
}

/** The part of an answer that tells the UPI Lite wallet what to do, and which actions follow. */
export interface UPILiteStep {
  clLibraryAction?: ClLibraryAction;
  /** Runs before the library is called. */
  navigationAction?: Action;
  postExecuteAction?: Action;
  clPostExecuteAction?: Action;
}

/**
 * Why the backend couldn't create an NPCI token from a challenge. The app then sends a new
 * challenge.
 */
export type TOKEN_GENERATION_ERROR_CODES =
  | 'INVALID_TOKEN_CHALLENGE'
  | 'DEVICE_FINGERPRINT_MISMATCH1';
