import { useEffect, useState } from 'react';

const SECOND = 1000;

/** The seconds left of a time in milliseconds, falling to 0. */
export function useCountdown(duration: number): number {
  const [left, setLeft] = useState(duration);
  const isOver = left <= 0;

  useEffect(() => {
    if (isOver) {
      return undefined;
    }
    const ticking = setInterval(() => setLeft((time) => Math.max(time - SECOND, 0)), SECOND);
    return () => clearInterval(ticking);
  }, [isOver]);

  return Math.ceil(left / SECOND);
}
