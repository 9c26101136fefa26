let newestRequest = 0;
let presentRequest = 0;

/**
 * The number of the request with which another app has opened this one last. An operation notes it
 * when it begins, so that no app gets the result of an operation that had begun before it asked.
 */
export const presentOutsideRequest = (): number => presentRequest;

export function beginOutsideRequest(): void {
  newestRequest += 1;
  presentRequest = newestRequest;
}

/** Called when an app has repeated an earlier request, and still waits for its result. */
export function resumeOutsideRequest(request: number): void {
  presentRequest = request;
}
