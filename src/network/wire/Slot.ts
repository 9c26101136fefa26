import type { ImageValue } from './ImageValue';
import type { SlotLayoutParams } from './LayoutParams';
import type { Widget } from './Widget';

/** One place in a page: a widget, or tabs that hold slots of their own. */
export interface Slot {
  /** "WIDGET", "TABS_SLOT", or one of the kinds that only count when they have `tabs`. */
  slotType?: string;
  /** Tells the slot from the others of its page, from one copy of the page to the next. */
  elementId?: string;
  /** Version of the widget's data. */
  dataId?: string;
  layoutParams?: SlotLayoutParams;
  widget?: Widget;
  tabs?: SlotTab[];
  /** Index of the tab to start with. */
  selected?: number;
  /** How the row of tabs looks; "NO_SCROLL" when absent. */
  viewType?: 'SCROLL' | 'NO_SCROLL';
}

export interface SlotTab {
  tabValue?: {
    tabTitle?: string;
    icon?: ImageValue;
    selectedIcon?: ImageValue;
    scrollView?: boolean;
  };
  slots?: Slot[];
}
