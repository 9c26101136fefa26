/** An account of a user or of somebody they pay, or a wallet on a phone. */
export interface Account {
  /** Of the whole server: a user's are "9000000001/B1", all others have the payee's address. */
  id: string;
  /** As the panel shows it. */
  name: string;
  /** Paise; a credit card's is what is owed, below zero. */
  balance: number;
  /** What a credit card may owe. */
  limit?: number;
}

export interface Movement {
  transactionId: string;
  from: string;
  to: string;
  /** Paise */
  amount: number;
  /** Epoch milliseconds */
  time: number;
}

/** All the money of the server. It only ever moves, so the sum of all balances stays. */
export interface Bank {
  accounts: () => readonly Account[];
  /** Oldest first. */
  movements: () => readonly Movement[];
  find: (id: string) => Account | undefined;
  /**
   * The account with this id, opened now if there is none. What it then holds comes from outside,
   * where it is missing from then on.
   */
  open: (account: Account) => Account;
  /** An id that no other transaction has, whoever's it is. */
  newTransactionId: () => string;
  /** Answers whether the money was there. A transaction that has moved its money moves none again. */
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
