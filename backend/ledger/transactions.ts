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
  refuse: (id: string, credBlock: unknown) => ActionResponse;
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
  const right = digestOf(isByWallet ? id : `${id} ${UPI_PIN}`);
  // Changing the PIN takes the old and the new one. Both have to be the same here, since accounts
  // always keep this PIN.
  return credBlock === right || (!isByWallet && credBlock === `${right} ${right}`);
}

/** Whether the first of two PINs is right, the one that the user wants to replace. */
export const isOldPinRight = (id: string, credBlock: unknown) =>
  String(credBlock).startsWith(`${digestOf(`${id} ${UPI_PIN}`)} `);

const digestOf = (text: string) => createHash('sha256').update(text).digest('hex');
