import type { BackendState } from '../BackendState.ts';
import { partyOf, type User } from '../session/users.ts';
import type { Payment } from './createLedger.ts';
import { WALLET_NAME } from './parties.ts';
import { pay, type Transfer } from './pay.ts';
import type { Wallet } from './wallets.ts';

/** What a wallet may hold, in paise. */
const MOST_IN_WALLET = 2_000_00;

/** What still fits into the user's wallet, even if the payments that it waits for come back. */
export function roomIn({ records: { wallet, ledger } }: User): number {
  const pending = ledger
    .list()
    .filter(({ status, purposeCode }) => status === 'PENDING' && purposeCode === '44')
    .reduce((sum, { amount = 0 }) => sum + Math.round(amount * 100), 0);
  return Math.max(MOST_IN_WALLET - (wallet?.money.balance ?? 0) - pending, 0);
}

/** The way of the money from the user's bank account into the wallet; nothing without an account. */
export function loading(user: User, wallet: Wallet, amount: number): Transfer | undefined {
  const account = user.records.bankAccounts.find(
    ({ lasting }) => lasting.bankAccountUniqueId === wallet.bankAccountUniqueId,
  );
  const payer = account && { ...partyOf(user), ...account.lasting };
  return (
    payer && {
      payer,
      from: account.money,
      payee: { ...payer, name: WALLET_NAME, bankName: WALLET_NAME },
      to: wallet.money,
      amount,
    }
  );
}

/** The way back, for all that is left. */
export function returning(user: User, wallet: Wallet): Transfer | undefined {
  const way = loading(user, wallet, wallet.money.balance);
  return (
    way && {
      payer: way.payee,
      from: way.to,
      payee: { ...way.payer, name: way.payer.bankName ?? '' },
      to: way.from,
      amount: way.amount,
    }
  );
}

/** Fills up a wallet that has just paid, if its owner wants that and too little is left. */
export function loadByItself(state: BackendState, user: User): Payment | undefined {
  const { wallet, autoLoad } = user.records;
  if (autoLoad.state !== 'ACTIVE' || !wallet || wallet.money.balance > autoLoad.trigger) {
    return undefined;
  }
  const order = loading(user, wallet, Math.min(autoLoad.amount, roomIn(user)));
  return order && order.amount > 0
    ? pay(state, user, state.bank.newTransactionId(), { ...order, purposeCode: '42' })
    : undefined;
}
