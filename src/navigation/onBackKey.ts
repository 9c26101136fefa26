/** Answers whether it has taken the press; otherwise the listener before it is asked. */
export type BackKeyListener = () => boolean;

let newestFirst: readonly { isTaken: BackKeyListener }[] = [];

/** Hears of the hardware back key, before all who listen already, until the returned call. */
export function onBackKey(isTaken: BackKeyListener): () => void {
  const entry = { isTaken };
  newestFirst = [entry, ...newestFirst];
  return () => {
    newestFirst = newestFirst.filter((other) => other !== entry);
  };
}

/** Whether a listener has taken the press. */
export function askBackKeyListeners(): boolean {
  return newestFirst.some(({ isTaken }) => isTaken());
}
