/** How a page, a slot or a list of cards lies in its surroundings. */
export interface LayoutParams {
  backgroundColor?: string;
  /** One to four lengths in the order of CSS, as in "12px 24px". */
  padding?: string;
  margin?: string;
  /** As in "8px"; the single corners are plain numbers. */
  borderRadius?: string;
  borderTopLeftRadius?: number;
  borderTopRightRadius?: number;
  borderBottomLeftRadius?: number;
  borderBottomRightRadius?: number;
  flex?: number;
  elevation?: number;
  [field: string]: unknown;
}

export interface PageLayoutParams extends LayoutParams {
  /** The page's own layout; any other value, or none, is the plain list of slots. */
  pageType?: string;
  /** A split page opens its sheet high up. */
  collapsible?: boolean;
}

export interface SlotLayoutParams extends LayoutParams {
  /** The widget stands below the list, in the bar at the foot of the screen. */
  inBottomBar?: boolean;
}
