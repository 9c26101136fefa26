/**
 * A user may start a second login before the first one is answered. Only the newest login counts,
 * and the answers to older ones are dropped. Each login is identified by the id of its request.
 */
let pending: string | undefined;
/** The login that the current session came from. */
let current: string | undefined;
const replaced = new Set<string>();

export function beginLogin(requestId: string): void {
  markAsReplaced(pending);
  pending = requestId;
}

/** To be called when a login was answered, just before its session is stored. */
export function endLogin(requestId: string): void {
  if (requestId === pending) {
    markAsReplaced(current);
    current = requestId;
    pending = undefined;
  }
}

export const isPendingLogin = (requestId: string): boolean => requestId === pending;

export const isReplacedLogin = (requestId: string): boolean => replaced.has(requestId);

function markAsReplaced(requestId: string | undefined): void {
  if (requestId !== undefined) {
    replaced.add(requestId);
  }
}
