import type { Action } from './action';

/** The server's instruction to run the NPCI Common Library. */
export interface ClLibraryAction {
  /** The library's step, where UPI Lite asks for one by name. */
  type?: string;
  params?: {
    credDetails?: CredDetails;
    /** One for each account that the user may choose, by the account's id. */
    credDetailsHashMap?: Record<string, CredDetails>;
    purposeCode?: string;
    /** Cryptogram that brings the UPI Lite wallet up to date. */
    arpc?: string;
    /** Registers the UPI Lite wallet. */
    xmlPayload?: string;
    riskParams?: string;
    mobileNumber?: string;
    accountRef?: string;
    [field: string]: unknown;
  };
}

/** A request for a credential. The library takes it as it comes, further fields included. */
export interface CredDetails {
  /** The first names the kind of credential. */
  credType?: string[];
  /** The first is the UPI transaction id. */
  txnId?: string[];
  txnAmount?: string;
  txnTimestamp?: string;
  payerAddr?: string;
  /** The account that the PIN belongs to, as the library's page names it. */
  payerAccount?: string;
  payeeAddr?: string;
  payeeName?: string;
  mobileNumber?: string;
  mPinLength?: string;
  /** Length of the new PIN when it is being changed. */
  nMPinLength?: string;
  npciKey?: string;
  token?: string;
  accountRef?: string;
  deviceId?: string;
  payerLiteAccNumber?: string;
  [field: string]: unknown;
}

/** The part of an answer that tells the on-device wallet what to do, and what follows. */
export interface UPILiteStep {
  clLibraryAction?: ClLibraryAction;
  /** Opens before the library works. */
  navigationAction?: Action;
  postExecuteAction?: Action;
  clPostExecuteAction?: Action;
}

/** Why the backend made no NPCI token of a challenge. After each, the app sends a new one. */
export type TOKEN_GENERATION_ERROR_CODES =
  | 'INVALID_TOKEN_CHALLENGE'
  | 'DEVICE_FINGERPRINT_MISMATCH1';
