/**
 * Somebody may ask for a second login before the first is answered. Only the newest one counts:
 * the answer to an older one is dropped. A login is known by the id of its request.
 */
let awaited: string | undefined;
/** The login that has brought the session in force. */
let inForce: string | undefined;
const overtaken = new Set<string>();

export function beginLogin(requestId: string): void {
  overtake(awaited);
  awaited = requestId;
}

/** The answer to the login has come, and its session is about to be in force. */
export function endLogin(requestId: string): void {
  if (requestId === awaited) {
    overtake(inForce);
    inForce = requestId;
    awaited = undefined;
  }
}

export const isAwaitedLogin = (requestId: string): boolean => requestId === awaited;

export const isOvertakenLogin = (requestId: string): boolean => overtaken.has(requestId);

function overtake(requestId: string | undefined): void {
  if (requestId !== undefined) {
    overtaken.add(requestId);
  }
}
