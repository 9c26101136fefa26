/**
 * The number of a request with which another app has opened this one. Each operation keeps the one
 * that was present when it began, or when its amount page opened. So no app gets the result of an
 * operation that was for somebody else.
 */
export type OutsideRequest = number;

let newestRequest: OutsideRequest = 0;
let presentRequest: OutsideRequest = 0;

/** The request with which another app has opened this one last. */
export const presentOutsideRequest = (): OutsideRequest => presentRequest;

export function beginOutsideRequest(): void {
  newestRequest += 1;
  presentRequest = newestRequest;
}

/** Called when an app has repeated an earlier request, and still waits for its result. */
export function resumeOutsideRequest(request: OutsideRequest): void {
  presentRequest = request;
}
