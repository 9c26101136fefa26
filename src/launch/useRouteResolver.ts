import { useEffect, useRef } from 'react';
import { startRouteResolver } from './resolver/startRouteResolver';

/** Gives the call with which the navigator says that it is ready; the user is led from then on. */
export function useRouteResolver(): () => void {
  const stop = useRef<() => void>(undefined);
  useEffect(() => () => stop.current?.(), []);
  return () => {
    stop.current ??= startRouteResolver();
  };
}
