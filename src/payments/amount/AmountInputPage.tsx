/** The amount of a payment whose page the server builds. */
export function AmountInputPage() {
  return null;
}
