/** What another app has asked for by opening this one. It gets one result. */
export interface OutsideRequest {
  /** Set if the app has asked for a payment or a mandate. */
  readonly link?: string;
  /** When the app gets its result, in epoch milliseconds. */
  endsAt: number;
}

let lastRequest: OutsideRequest = { endsAt: Infinity };

/**
 * The request that counts at this moment. Operations note it when they begin. Once another app has
 * asked for something, their results are no longer for the app that waits.
 */
export const presentRequest = (): OutsideRequest => lastRequest;

export function beginRequest(link?: string): void {
  lastRequest = { link, endsAt: Infinity };
}
