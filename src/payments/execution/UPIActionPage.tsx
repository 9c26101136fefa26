/** Carries out one payment, or another operation that asks for the UPI PIN, up to its result. */
export function UPIActionPage() {
  return null;
}
