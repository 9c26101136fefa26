import { errorText } from './json';

/**
 * Starts work that nobody waits for, such as reporting an event. Its failure is dropped, also if
 * `start` itself throws an error, so that it can't break the caller.
 */
export function unawaited(start: () => unknown): void {
  new Promise((resolve) => resolve(start())).catch(showDeveloper);
}

const shown = new Set<string>();

/**
 * Writes a dropped failure to the console of local builds, where a mistake in such code would
 * otherwise leave no trace. Each failure is written only once.
 */
function showDeveloper(error: unknown): void {
  const text = errorText(error);
  if (process.env.EXPO_PUBLIC_ENVIRONMENT === 'local' && !shown.has(text)) {
    shown.add(text);
    console.warn('Something that nobody waits for has failed:', error);
  }
}

/** The error of a wait that has reached its limit. */
export class NoAnswer extends Error {}

/**
 * Returns the answer, or fails with `NoAnswer` if it takes too long. Every wait that other work
 * queues behind needs such a limit, because a phone or library may never answer. A wait for the
 * user must not have one.
 */
export function limitWait<T>(answer: PromiseLike<T>, milliseconds = 5_000): Promise<T> {
  let timer: ReturnType<typeof setTimeout>;
  const silence = new Promise<never>((_, reject) => {
    timer = setTimeout(
      () => reject(new NoAnswer(`No answer within ${milliseconds} ms`)),
      milliseconds,
    );
  });
  return Promise.race([answer, silence]).finally(() => clearTimeout(timer));
}

/**
 * Returns a function that runs steps one after another, in the order of its calls. If a step fails,
 * only its own caller gets the error, and the next step runs.
 */
export function createTurns(): <T>(step: () => Promise<T>) => Promise<T> {
  let lastTurn: Promise<unknown> = Promise.resolve();
  return (step) => {
    const turn = lastTurn.then(step);
    lastTurn = turn.catch(() => undefined);
    return turn;
  };
}
