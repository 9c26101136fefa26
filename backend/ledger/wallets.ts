import { createMiddleware } from 'hono/factory';
import type { BackendEnv, BackendState } from '../BackendState.ts';
import { partyOf, type User } from '../session/users.ts';
import type { Account, Bank } from './bank.ts';
import { WALLET_NAME } from './parties.ts';

/** A UPI Lite wallet: its money lies at the bank, and the phone's library knows what it was told. */
export interface Wallet {
  lrn: string;
  /** The account that it is loaded from, which also names it to the library. */
  bankAccountUniqueId: string;
  money: Account;
  /** From its first loading until it is closed. */
  isOpen: boolean;
  /** Of the last update for the phone. */
  sequence: number;
  /** The transaction that has brought back what was left in it. */
  returnedBy?: string;
}

/** How the wallet loads itself. People choose the amounts before they have one. */
export interface AutoLoad {
  state: 'OFF' | 'ACTIVE' | 'PAUSED';
  /** Paise; it begins once no more than that is left. */
  trigger: number;
  /** Paise */
  amount: number;
  /** Epoch milliseconds, once it has been turned on. */
  since?: number;
}

/** The user's wallet, made if need be. */
export function walletOf(bank: Bank, user: User, balance = 0): Wallet {
  const { mobileNumber, name } = partyOf(user);
  const lrn = 'LRN1';
  return (user.records.wallet ??= {
    lrn,
    bankAccountUniqueId: 'B1',
    money: bank.open({ id: `${mobileNumber}/${lrn}`, name: `${name}, ${WALLET_NAME}`, balance }),
    isOpen: false,
    sequence: 0,
  });
}

/** What the phone's library says is in its wallet, in rupees; only a phone with a wallet tells. */
const BALANCE = 'x-upi-lite-balance';

/** A phone may have a wallet that this server has never heard of, or not since its start. */
export const noticeWallet = createMiddleware<BackendEnv>((c, next) => {
  const user = c.var.signIn?.user;
  const reported = c.req.header(BALANCE);
  if (user && !user.records.wallet && reported !== undefined) {
    // A damaged balance would spoil the sum of all.
    walletOf(c.var.state.bank, user, toPaise(reported) || 0).isOpen = true;
  }
  return next();
});

/** The wallet among the accounts that may pay. */
export const walletWithId = ({ records: { wallet } }: User, id: unknown) =>
  wallet?.isOpen && id === `${wallet.bankAccountUniqueId}|${wallet.lrn}` ? wallet : undefined;

/** What the phone needs for a credential of the wallet, which asks nobody for a PIN. */
export const consentOf = ({ bankAccountUniqueId, lrn }: Wallet) => ({
  accountRef: bankAccountUniqueId,
  // No phone tells this server its id, and the simulated library takes any.
  deviceId: 'simulated-phone-1',
  payerLiteAccNumber: lrn,
});

/**
 * What the phone has to do before money goes from or to a wallet of which it knows something else, or
 * whose library asks for it.
 */
export function syncFirst(wallet: Wallet, header: Header) {
  const isInStep = header('x-is-upi-lite-sync-required') !== 'true';
  return isInStep && toPaise(header(BALANCE)) === wallet.money.balance
    ? undefined
    : { type: 'SYNC_LITE_ARPC_AND_CL_ACTION' as const, library: { arpc: updateOf(wallet) } };
}

type Header = (name: string) => string | undefined;

/** Whether this phone has the wallet: its user may have it on another one, or have signed out. */
export const isBound = (header: Header): boolean => header('x-is-upi-lite-bound') === 'true';

/** Tells the phone's library what is in the wallet. It takes each update once, in their order. */
export function updateOf(wallet: Wallet): string {
  // The library outlives this server: after a restart the numbers have to go on.
  wallet.sequence = Math.max(wallet.sequence + 1, Date.now());
  const { bankAccountUniqueId: accountRef, sequence, money } = wallet;
  return JSON.stringify({ accountRef, sequence, balance: String(money.balance / 100) });
}

/** The same, where this transaction has moved money from or to the wallet. */
export function updateAfter(
  transactionId: string,
  { bank }: BackendState,
  { records: { wallet } }: User,
): string | undefined {
  const movement = bank.movements().find((one) => one.transactionId === transactionId);
  const isItsOwn = wallet && [movement?.from, movement?.to].includes(wallet.money.id);
  return isItsOwn ? updateOf(wallet) : undefined;
}

const toPaise = (rupees: string | undefined) => Math.round(Number(rupees) * 100);
