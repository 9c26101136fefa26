/**
 * Steps that must not overlap run one after another, in the order in which they were asked for. A
 * failed step fails its own caller only.
 */
export function createTurns(): <T>(step: () => Promise<T>) => Promise<T> {
  let lastTurn: Promise<unknown> = Promise.resolve();
  return (step) => {
    const turn = lastTurn.then(step);
    lastTurn = turn.catch(() => undefined);
    return turn;
  };
}
