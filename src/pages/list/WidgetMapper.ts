import { findWidgetView, type WidgetView } from '../widgetViews';
import { WidgetTypeV4 } from './WidgetTypeV4';

/** The view of a widget, if it has one. */
export function WidgetMapper(type?: string, viewType?: string): WidgetView | undefined {
  return type === WidgetTypeV4.QRCODE_SCANNER_WIDGET_V2
    ? undefined
    : findWidgetView(type, viewType);
}

/** The same inside the animated page, which alone has room for the scanner. */
export function AnimatedWidgetMapper(type?: string, viewType?: string): WidgetView | undefined {
  return findWidgetView(type, viewType);
}
