import type { RichCard } from '@/network/wire/card';

/** One of the user's bank accounts. */
export function BankAccountCardView(_card: RichCard) {
  return null;
}
