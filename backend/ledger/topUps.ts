import type { BackendState } from '../BackendState.ts';
import { partyOf, type User } from '../session/users.ts';
import type { Payment } from './createLedger.ts';
import { SELF_PAY, WALLET_NAME, walletAccount } from './parties.ts';
import { pay, type Transfer } from './pay.ts';
import type { Wallet } from './wallets.ts';

/** The most that a wallet may hold, in paise. */
const MOST_IN_WALLET = 2_000_00;

/**
 * How much still fits into the user's wallet, in paise. Pending payments need room, too, because
 * they may be sent back.
 */
export function roomInWallet({ records: { wallet, ledger } }: User): number {
  const pending = ledger
    .list()
    .filter(({ status, purposeCode }) => status === 'PENDING' && purposeCode === '44')
    .reduce((sum, { amount = 0 }) => sum + Math.round(amount * 100), 0);
  return Math.max(MOST_IN_WALLET - (wallet?.money.balance ?? 0) - pending, 0);
}

/**
 * A transfer from the user's bank account into the wallet, or `undefined` if there is no such
 * account.
 */
export function transferIntoWallet(
  user: User,
  wallet: Wallet,
  amount: number,
): Transfer | undefined {
  const account = user.records.bankAccounts.find(
    ({ lasting }) => lasting.bankAccountUniqueId === wallet.bankAccountUniqueId,
  );
  const payer = account && { ...partyOf(user), ...account.lasting };
  return (
    payer && {
      payer,
      from: account.money,
      payee: { ...payer, ...walletAccount, name: WALLET_NAME },
      to: wallet.money,
      amount,
    }
  );
}

/** A transfer of everything that is left in the wallet, back to the bank account. */
export function transferBackToBank(user: User, wallet: Wallet): Transfer | undefined {
  const loading = transferIntoWallet(user, wallet, wallet.money.balance);
  return (
    loading && {
      payer: loading.payee,
      from: loading.to,
      payee: { ...loading.payer, name: SELF_PAY },
      to: loading.from,
      amount: loading.amount,
    }
  );
}

/** Loads a wallet that has just paid, if auto-load is on and the balance is low. */
export function autoLoadWallet(state: BackendState, user: User): Payment | undefined {
  const { wallet, autoLoad } = user.records;
  if (autoLoad.state !== 'ACTIVE' || !wallet || wallet.money.balance > autoLoad.trigger) {
    return undefined;
  }
  const transfer = transferIntoWallet(user, wallet, Math.min(autoLoad.amount, roomInWallet(user)));
  return transfer && transfer.amount > 0
    ? pay(state, user, state.bank.newTransactionId(), { ...transfer, purposeCode: '42' })
    : undefined;
}
