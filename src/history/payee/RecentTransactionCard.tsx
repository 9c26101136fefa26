/** Tells of the last payment between the user and whom they are about to pay. */
export function RenderRecentTransactionCard() {
  return null;
}
