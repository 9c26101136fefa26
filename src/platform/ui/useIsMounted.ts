import { useEffect, useRef } from 'react';

/** Returns a function that tells whether the view is still mounted, for use after a wait. */
export function useIsMounted(): () => boolean {
  const isMounted = useRef(true);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return () => isMounted.current;
}
