/** All that the user and one payee have paid each other, in a sheet. */
export function P2PTransactionList() {
  return null;
}
