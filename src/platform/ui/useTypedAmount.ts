import { useRef } from 'react';
import { amountOf, readKeys } from '../text/typedAmount';

/**
 * Returns a handler for the texts of an input that shows an amount. It passes the amount on without
 * commas, unless the user has pasted something else.
 */
export function useTypedAmount(shown: string, onAmount: (amount: string) => void) {
  const last = useRef<string>(undefined);
  return (text: string): void => {
    const keys = readKeys(text, shown, last.current);
    if (keys !== undefined) {
      last.current = keys;
      onAmount(amountOf(keys));
    }
  };
}
