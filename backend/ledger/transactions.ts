import { createHash } from 'node:crypto';
import type { CredDetails } from '@/network/wire/npci';

/** Something for which a user has to give their PIN, or their wallet's consent. */
export interface Transaction {
  /** UPI transaction id. */
  id: string;
  /** The action that has started it. */
  type: string;
  /** What that action said. */
  params: Readonly<Record<string, unknown>>;
  /** Whether it goes by the UPI PIN or by the wallet alone. */
  isByWallet: boolean;
}

/** Of every account. */
const UPI_PIN = '123456';

/** Whether the phone's library has made the block for this very transaction, from the right PIN. */
export function isRightBlock({ id, isByWallet }: Transaction, credBlock: unknown): boolean {
  const text = isByWallet ? id : `${id} ${UPI_PIN}`;
  return credBlock === createHash('sha256').update(text).digest('hex');
}

/** What every request for a credential holds. */
export function credentialRequest(id: string, fields: CredDetails): CredDetails {
  return { credType: ['pay'], txnId: [id], mPinLength: '6', txnTimestamp: '', ...fields };
}
