/** Says why a payment was declined, and offers what the user can do about it. */
export function BuisnessDeclineBottomSheetPage() {
  return null;
}
