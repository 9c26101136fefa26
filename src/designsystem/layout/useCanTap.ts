import { useEffect, useState } from 'react';

/** Whether taps are meant for a view. Just after it has come, one is the second on what has opened it. */
export function useCanTap(): boolean {
  const [canTap, setCanTap] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setCanTap(true), DOUBLE_TAP);
    return () => clearTimeout(timer);
  }, []);
  return canTap;
}

/** The longest, in milliseconds. */
const DOUBLE_TAP = 300;
