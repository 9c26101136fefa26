/** What analytics reports about one element of a page: the attributes of its click event. */
export interface Tracking {
  /** Click key: names the event. */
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

/** A page's or an answer's own attributes; those in `tracking` are merged over them. */
export interface TrackingContext {
  pn?: string;
  pgid?: string;
  tracking?: Tracking;
  [attribute: string]: string | Tracking | undefined;
}
