/** Passes each value that is sent to all listeners. */
export interface Signal<Value> {
  /** The returned function removes the listener. */
  listen: (listener: (value: Value) => void) => () => void;
  send: (value: Value) => void;
}

export function createSignal<Value>(): Signal<Value> {
  let listeners: { hear: (value: Value) => void }[] = [];
  return {
    listen: (hear) => {
      const entry = { hear };
      listeners = [...listeners, entry];
      return () => {
        listeners = listeners.filter((other) => other !== entry);
      };
    },
    send: (value) => listeners.forEach(({ hear }) => hear(value)),
  };
}
