import type { LayoutChangeEvent } from 'react-native';
import type { SlotLayoutParams } from './LayoutParams';
import type { Tracking } from './Tracking';

/** What the view of a widget receives. */
export interface WidgetProps<Data = unknown> {
  widgetData: Data;
  /** Version of the data: the view is drawn again only when it changes. */
  dataId?: string;
  tracking?: Tracking;
  /** Epoch milliseconds of the page copy on screen. */
  lastUpdatedAt?: number;
  layoutParams?: SlotLayoutParams;
  /** For pages that need the height of the widget. */
  onLayoutWidgetItem?: (event: LayoutChangeEvent) => void;
}
