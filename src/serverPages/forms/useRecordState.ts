import { useState } from 'react';
import { isSameData } from '@/platform/json';

/**
 * The state of a view that draws a record of the server's. `start` makes the first state, and
 * `follow` adapts the state whenever the server has changed the record.
 */
export function useRecordState<Data, State>(
  data: Data,
  start: (data: Data) => State,
  follow: (former: Data, data: Data, state: State) => State,
): [State, (step: (state: State) => State) => void] {
  const [held, setHeld] = useState(() => ({ data, state: start(data) }));
  let { state } = held;
  if (held.data !== data && !isSameData(held.data, data)) {
    state = follow(held.data, data, state);
    setHeld({ data, state });
  }
  return [state, (step) => setHeld((last) => ({ ...last, state: step(last.state) }))];
}
