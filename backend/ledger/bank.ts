/** An account of a user or of a payee, or the wallet on a phone. */
export interface Account {
  /**
   * Unique on this server. The accounts of users have ids such as "9000000001/B1". The account of
   * anybody else has the payee's UPI address as its id.
   */
  id: string;
  /** The name that the panel shows. */
  name: string;
  /** In paise. The balance of a credit card is what the user owes, as a negative number. */
  balance: number;
  /** How much may be owed on a credit card, in paise. */
  limit?: number;
}

export interface Movement {
  transactionId: string;
  from: string;
  to: string;
  /** The amount in paise. */
  amount: number;
  /** Epoch milliseconds */
  time: number;
}

/**
 * Holds all the money of the server. Money only moves between accounts, so the sum of all balances
 * is always zero.
 */
export interface Bank {
  accounts: () => readonly Account[];
  /** Oldest first. */
  movements: () => readonly Movement[];
  find: (id: string) => Account | undefined;
  /**
   * Returns the account with this id, and opens it if there is none. The first balance of a new
   * account is taken from the account "Outside".
   */
  open: (account: Account) => Account;
  /** Returns an id that no other transaction on this server has. */
  newTransactionId: () => string;
  /** Returns whether the money was there. Repeating a transaction doesn't move its money again. */
  move: (movement: Omit<Movement, 'time'>) => boolean;
}

export function createBank(): Bank {
  const outside: Account = { id: 'outside', name: 'Outside', balance: 0 };
  const accounts = new Map([[outside.id, outside]]);
  const movements: Movement[] = [];
  let lastNumber = 0;

  return {
    accounts: () => [...accounts.values()],
    movements: () => movements,
    find: (id) => accounts.get(id),
    open: (account) => {
      const known = accounts.get(account.id);
      if (known) {
        return known;
      }
      accounts.set(account.id, account);
      outside.balance -= account.balance;
      return account;
    },
    newTransactionId: () => {
      lastNumber += 1;
      return `KV${lastNumber}`;
    },
    move: (movement) => {
      const { transactionId, amount } = movement;
      if (movements.some((earlier) => earlier.transactionId === transactionId)) {
        return true;
      }
      const from = accounts.get(movement.from);
      const to = accounts.get(movement.to);
      if (!from || !to || from.balance + (from.limit ?? 0) < amount) {
        return false;
      }
      from.balance -= amount;
      to.balance += amount;
      movements.push({ ...movement, time: Date.now() });
      return true;
    },
  };
}
