/** A request for a credential. The library takes it as it comes, further fields included. */
export interface CredDetails {
  /** The first names the kind of credential. */
  credType?: string[];
  /** The first is the UPI transaction id. */
  txnId?: string[];
  txnAmount?: string;
  txnTimestamp?: string;
  payerAddr?: string;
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
