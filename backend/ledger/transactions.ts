import { createHash } from 'node:crypto';
import type { ActionResponse } from '@/network/wire/answer';
import type { User } from '../session/users.ts';

/** Something that a user has to confirm with a credential: the UPI PIN, or the wallet's own one. */
export interface Transaction {
  /** UPI transaction id. */
  id: string;
  user: User;
  /** The parameters of the action that started the transaction. */
  params: Readonly<Record<string, unknown>>;
  /** The type of the action that brings the credential. */
  next: string;
  /** Whether the credential comes from the wallet alone, without a UPI PIN. */
  isByWallet: boolean;
  /** Does what the transaction is for. */
  settle: (id: string) => ActionResponse;
  /** Answers a wrong credential. Nothing is done then, and the transaction stays open. */
  refuse: () => ActionResponse;
  /**
   * The answer after the transaction has been settled. Every later call gets the same answer, and
   * nothing is done again.
   */
  outcome?: ActionResponse;
}

/** The UPI PIN of every account. */
const UPI_PIN = '123456';

/**
 * Whether the NPCI library has made this credential for this very transaction, and from the right
 * PIN.
 */
export function isRightCredBlock(id: string, credBlock: unknown, isByWallet = false): boolean {
  // Changing the PIN takes the old and the new one. Both have to be the same here, since accounts
  // always keep this PIN.
  const texts = isByWallet ? [id] : [`${id} ${UPI_PIN}`, `${id} ${UPI_PIN} ${UPI_PIN}`];
  return texts.some((text) => credBlock === createHash('sha256').update(text).digest('hex'));
}
