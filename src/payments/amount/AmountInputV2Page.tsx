/** The amount of a payment whose page the app builds itself. */
export function AmountInputV2Page() {
  return null;
}
