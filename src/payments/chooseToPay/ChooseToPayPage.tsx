/** The sheet in which the user chooses the account that pays. */
export function ChooseToPayPage() {
  return null;
}
