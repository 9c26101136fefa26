import type { HeaderValue } from './HeaderValue';
import type { Tracking } from './Tracking';

/** One block of a page. A type that the app doesn't know draws nothing. */
export interface Widget<Data = unknown> {
  /** A `WidgetTypeV4` name. */
  type?: string;
  /** A variant of the type, where it has some. */
  viewType?: string;
  data?: Data;
  tracking?: Tracking;
  header?: { value?: HeaderValue };
}
