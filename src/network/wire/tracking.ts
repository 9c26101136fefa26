/** The attributes of the analytics event that is sent when the user taps an element of a page. */
export interface Tracking {
  /** Click key, which is part of the event's name. */
  ck?: string;
  /** Widget name. */
  wn?: string;
  /** Page name. */
  pn?: string;
  /** Page id. */
  pgid?: string;
  /** Impression id. */
  iid?: string;
  [attribute: string]: string | undefined;
}

/** The attributes of a page or an answer. Those in `tracking` replace others of the same name. */
export interface TrackingContext {
  pn?: string;
  pgid?: string;
  tracking?: Tracking;
  [attribute: string]: string | Tracking | undefined;
}
