import { createHash } from 'node:crypto';
import type { ActionResponse } from '@/network/wire/answer';
import type { User } from '../session/users.ts';

/** Something for which a user has to give their PIN, or their wallet's consent. */
export interface Transaction {
  /** UPI transaction id. */
  id: string;
  user: User;
  /** What the action said that has started it. */
  params: Readonly<Record<string, unknown>>;
  /** The action that takes the credential. */
  next: string;
  /** Whether it goes by the UPI PIN or by the wallet alone. */
  isByWallet: boolean;
  /** Does what it is for. */
  settle: (id: string) => ActionResponse;
  /** Answers a wrong credential. Nothing is done then, and the transaction stays open. */
  refuse: () => ActionResponse;
  /** What came of it. From then on it is told to whoever asks, and nothing is done again. */
  outcome?: ActionResponse;
}

/** Of every account. */
const UPI_PIN = '123456';

/** Whether the phone's library has made the block for this very transaction, from the right PIN. */
export function isRightBlock(id: string, credBlock: unknown, isByWallet = false): boolean {
  // Who changes the PIN gives the old one and the new one, which has to be the same here.
  const texts = isByWallet ? [id] : [`${id} ${UPI_PIN}`, `${id} ${UPI_PIN} ${UPI_PIN}`];
  return texts.some((text) => credBlock === createHash('sha256').update(text).digest('hex'));
}
