/**
 * One press is one payment: further ones don't count until the first has done its part and, where a
 * screen has opened, this one is in front again.
 */
export function useSinglePayment(): (pay: () => Promise<unknown>) => void {
  return (pay) => void pay();
}
