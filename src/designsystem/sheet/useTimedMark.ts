import { useEffect, useEffectEvent, useState } from 'react';

/** A mark that takes itself off after a while, then calls `onEnd`; neither once the view is gone. */
export function useTimedMark(lifetime: number, onEnd?: () => void) {
  const [isSet, setMark] = useState(false);
  const end = useEffectEvent(() => {
    setMark(false);
    onEnd?.();
  });

  useEffect(() => {
    if (!isSet) {
      return undefined;
    }
    const timer = setTimeout(end, lifetime);
    return () => clearTimeout(timer);
  }, [isSet, lifetime]);

  return { isSet, set: () => setMark(true) };
}
