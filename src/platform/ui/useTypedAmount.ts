import { useRef } from 'react';
import { readTypedAmount, type TypedAmount } from '../text/typedAmount';

/**
 * Returns a handler for the texts of an input that shows an amount. It passes the amount on without
 * commas, unless the user has pasted something else.
 */
export function useTypedAmount(shown: string, onAmount: (amount: string) => void) {
  const last = useRef<TypedAmount>(undefined);
  return (typed: string): void => {
    const read = readTypedAmount(typed, shown, last.current);
    if (read) {
      last.current = read;
      onAmount(read.amount);
    }
  };
}
