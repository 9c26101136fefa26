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
