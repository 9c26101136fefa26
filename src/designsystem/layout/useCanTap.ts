import { useEffect, useState } from 'react';

/**
 * False for the first moments of a view. A tap that comes so early is the second half of a double
 * tap on whatever opened the view, and has to be ignored.
 */
export function useCanTap(): boolean {
  const [canTap, setCanTap] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setCanTap(true), DOUBLE_TAP);
    return () => clearTimeout(timer);
  }, []);
  return canTap;
}

/** The longest time between the taps of a double tap, in milliseconds. */
export const DOUBLE_TAP = 300;
