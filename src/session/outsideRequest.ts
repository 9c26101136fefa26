let lastRequest = 0;

/**
 * The number of the request with which another app has opened this one last. An operation notes it
 * when it begins, so that no app gets the result of an operation that had begun before it asked.
 */
export const presentOutsideRequest = (): number => lastRequest;

export function beginOutsideRequest(): void {
  lastRequest += 1;
}
