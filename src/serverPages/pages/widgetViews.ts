import type { ComponentType } from 'react';
import type { WidgetProps } from '@/network/wire/widget';
import { sameText } from '@/platform/text/sameText';

/** Each view declares the type of its own `widgetData`, so this type accepts them all. */
type WidgetView = ComponentType<WidgetProps<never>>;

const views = new Map<string, WidgetView>();
const key = (type: string, viewType?: string) => (viewType ? `${type}:${viewType}` : type);

/**
 * Registers the view of a widget type, or of one `viewType` of that type. The first view that is
 * registered stays.
 */
export function registerWidgetView(type: string, view: WidgetView, viewType?: string): void {
  const name = key(type, viewType);
  if (!views.has(name)) {
    views.set(name, view);
  }
}

/** Finds the view for this `viewType`. If there is none, finds the view for the widget type. */
export function findWidgetView(type?: string, viewType?: string): WidgetView | undefined {
  return type ? (views.get(key(type, viewType)) ?? views.get(type)) : undefined;
}

/**
 * Finds the view of a widget on all pages except the animated ones. Only an animated page can show
 * the second scanner widget.
 */
export function WidgetMapper(type?: string, viewType?: string): WidgetView | undefined {
  return type === WidgetTypeV4.QRCODE_SCANNER_WIDGET_V2
    ? undefined
    : findWidgetView(type, viewType);
}

/** Finds the view of a widget on an animated page. */
export const AnimatedWidgetMapper = findWidgetView;

/**
 * The widget types that the app uses. The server has many more, which are meant for other clients.
 */
export const WidgetTypeV4 = sameText(
  'ANIMATED_PROGRESS_BAR_WIDGET',
  'APP_VERSION_WIDGET',
  'BANNER',
  'BENTO_WIDGET',
  'BUTTON_LIST',
  'BUTTON_LIST_WIDGET',
  'CARD_SUMMARY_LIST',
  'CARD_WIDGET',
  'CLIENT_TRANSACTION_HISTORY_WIDGET',
  'COLLAPSIBLE_NAVIGATION_BAR',
  'CREDIT_CARD_WIDGET',
  'CREDIT_SCORE',
  'DATE_RANGE_PICKER',
  'DIALOG_WIDGET',
  'FOOTER_WIDGET',
  'FORM_V4',
  'KEY_VALUE',
  'KV_FOOTER_WIDGET',
  'LOADING_WIDGET',
  'MARKDOWN_WIDGET',
  'NAVIGATION_BAR_WIDGET',
  'PAGE_TITLE',
  'PERMISSIONS_WIDGET',
  'PRODUCT_ANNOUNCEMENT',
  'QRCODE_SCANNER_WIDGET',
  'QRCODE_SCANNER_WIDGET_V2',
  'QR_DISPLAY_WIDGET',
  'RECHARGE_CARD_SEARCH_WIDGET',
  'RECHARGE_DETAILS_WIDGET',
  'RICH_CAROUSEL',
  'RICH_LOADING_WIDGET',
  'RICH_TEXT_TITLE',
  'SEARCH_WIDGET',
  'SEARCH_WIDGET_WITH_HEADER',
  'SECTION_LIST_WIDGET',
  'SIM_SELECTION_WIDGET',
  'STEPPER_WIDGET',
  'STEPPER_WIDGET_V2',
  'SUBMIT_BUTTON_WIDGET',
  'TABLE_V4',
  'TEXTLIST',
  'UPI_ACCOUNT_WIDGET',
  'UPI_AMOUNT_WIDGET',
  'UPI_LITE_ADD_MONEY_WIDGET',
  'UPI_LITE_AUTO_LOAD_SUMMARY_WIDGET',
  'VIDEO_CARD',
  'VIEW_SIMILAR_SWIPE',
);

export type WidgetTypeV4 = keyof typeof WidgetTypeV4;
