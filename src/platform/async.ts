import { errorText } from './json';

/**
 * Starts what nobody waits for and drops its failure, early or late: reporting must neither break
 * nor hold up what is reported on.
 */
export function unawaited(start: () => unknown): void {
  // The outside services have no one to report their own failures to.
  new Promise((resolve) => resolve(start())).catch(showDeveloper);
}

const shown = new Set<string>();

/** Without this, a mistake in such code would leave no trace. Each failure is written only once. */
function showDeveloper(error: unknown): void {
  const text = errorText(error);
  if (process.env.EXPO_PUBLIC_ENVIRONMENT === 'local' && !shown.has(text)) {
    shown.add(text);
    console.warn('Something that nobody waits for has failed:', error);
  }
}

/** What a wait fails with when nothing has come. */
export class NoAnswer extends Error {}

/**
 * The answer, or a failure when it hasn't come after a few seconds: a phone or library that stays
 * silent costs one call. For what others queue behind, never for what waits for the user.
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
