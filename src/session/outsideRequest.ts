/** What another app has asked for by opening this one. It gets one result. */
export interface OutsideRequest {
  /** Set if the app has asked for a payment or a mandate. */
  readonly link?: string;
  /** When the app gets its result, in epoch milliseconds. */
  endsAt: number;
}

let lastRequest: OutsideRequest = { endsAt: Infinity };

/**
 * What another app has asked for last. An operation notes this when it begins, so that no app gets
 * the result of an operation that had begun before the app asked.
 */
export const presentRequest = (): OutsideRequest => lastRequest;

export function beginRequest(link?: string): void {
  lastRequest = { link, endsAt: Infinity };
}
