import { createMiddleware } from 'hono/factory';
import type { BackendEnv, BackendState } from '../BackendState.ts';
import { partyOf, type User } from '../session/users.ts';
import type { Account, Bank } from './bank.ts';
import { WALLET_NAME } from './parties.ts';

/**
 * A UPI Lite wallet. Its money is at the bank. The NPCI library on the phone knows only the
 * balance that it has been told.
 */
export interface Wallet {
  /** The number by which UPI names the wallet. */
  lrn: string;
  /**
   * The bank account that the wallet is loaded from. The NPCI library knows the wallet by this id.
   */
  bankAccountUniqueId: string;
  money: Account;
  /** True from the first loading until the wallet is closed. */
  isOpen: boolean;
  /** The number of the last balance update for the phone. */
  sequence: number;
  /** The transaction that took the remaining money back to the bank account. */
  returnedBy?: string;
}

/** How the wallet loads itself. Users can choose the amounts before they have a wallet. */
export interface AutoLoad {
  state: 'OFF' | 'ACTIVE' | 'PAUSED';
  /** The wallet is loaded when it holds no more than this, in paise. */
  trigger: number;
  /** How much is loaded each time, in paise. */
  amount: number;
  /** When the user has turned auto-load on, in epoch milliseconds. */
  since?: number;
}

/** Returns the user's wallet, and creates it if there is none. */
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

/**
 * The header with the wallet's balance on the phone, in rupees. Phones without a wallet don't send
 * it.
 */
const BALANCE = 'x-upi-lite-balance';

/**
 * Adds a wallet that only the phone knows. It may be older than the last restart of this server.
 */
export const adoptUnknownWallet = createMiddleware<BackendEnv>((c, next) => {
  const user = c.var.signIn?.user;
  const reported = c.req.header(BALANCE);
  if (user && !user.records.wallet && reported !== undefined) {
    // An unreadable balance counts as zero, because it would otherwise spoil the sum of all
    // balances.
    walletOf(c.var.state.bank, user, toPaise(reported) || 0).isOpen = true;
  }
  return next();
});

/** Returns the wallet if `id` is its id among the accounts that a payment can be made from. */
export const walletWithId = ({ records: { wallet } }: User, id: unknown) =>
  wallet?.isOpen && id === `${wallet.bankAccountUniqueId}|${wallet.lrn}` ? wallet : undefined;

/**
 * The details for the wallet's credential, which the NPCI library makes without asking for a PIN.
 */
export const walletCredDetails = ({ bankAccountUniqueId, lrn }: Wallet) => ({
  accountRef: bankAccountUniqueId,
  // Phones don't tell this server their id, and the simulated library accepts any.
  deviceId: 'simulated-phone-1',
  payerLiteAccNumber: lrn,
});

/**
 * Has the phone update the balance in its NPCI library before the wallet is used, if that balance
 * is wrong or the library asks for an update.
 */
export function syncFirst(wallet: Wallet, header: Header) {
  const isInStep = header('x-is-upi-lite-sync-required') !== 'true';
  return isInStep && toPaise(header(BALANCE)) === wallet.money.balance
    ? undefined
    : { type: 'SYNC_LITE_ARPC_AND_CL_ACTION' as const, library: { arpc: balanceUpdate(wallet) } };
}

type Header = (name: string) => string | undefined;

/**
 * Whether the wallet is on this phone. The user may have it on another phone, or have signed out
 * here.
 */
export const isBound = (header: Header): boolean => header('x-is-upi-lite-bound') === 'true';

/**
 * Creates an update that tells the NPCI library the wallet's balance. The library accepts each
 * update only once, and only in the order of their numbers.
 */
export function balanceUpdate(wallet: Wallet): string {
  // The phone remembers the last number even when this server restarts, so the numbers follow the
  // clock.
  wallet.sequence = Math.max(wallet.sequence + 1, Date.now());
  const { bankAccountUniqueId: accountRef, sequence, money } = wallet;
  return JSON.stringify({ accountRef, sequence, balance: String(money.balance / 100) });
}

/** Creates such an update if this transaction has moved money from or to the wallet. */
export function balanceUpdateAfter(
  transactionId: string,
  { bank }: BackendState,
  { records: { wallet } }: User,
): string | undefined {
  const movement = bank.movements().find((one) => one.transactionId === transactionId);
  const isItsOwn = wallet && [movement?.from, movement?.to].includes(wallet.money.id);
  return isItsOwn ? balanceUpdate(wallet) : undefined;
}

const toPaise = (rupees: string | undefined) => Math.round(Number(rupees) * 100);
