/** The native contacts and ledger modules open the same file. */
export const DATABASE_FILE = 'payments.db';
