import type { ComponentType } from 'react';
import type { WidgetProps } from '@/network/wire/widget';
import { sameText } from '@/platform/text/sameText';

/** The data of each widget has the form that its own view reads. */
type WidgetView = ComponentType<WidgetProps<never>>;

const views = new Map<string, WidgetView>();
const key = (type: string, viewType?: string) => (viewType ? `${type}:${viewType}` : type);

/** A feature brings the view of a widget type, or of one `viewType` of it. The first one stays. */
export function registerWidgetView(type: string, view: WidgetView, viewType?: string): void {
  const name = key(type, viewType);
  if (!views.has(name)) {
    views.set(name, view);
  }
}

/** The view for the exact variant, else for the type. */
export function findWidgetView(type?: string, viewType?: string): WidgetView | undefined {
  return type ? (views.get(key(type, viewType)) ?? views.get(type)) : undefined;
}

/** The view of a widget, if it has one. */
export function WidgetMapper(type?: string, viewType?: string): WidgetView | undefined {
  return type === WidgetTypeV4.QRCODE_SCANNER_WIDGET_V2
    ? undefined
    : findWidgetView(type, viewType);
}

/** The same inside the animated page, which alone has room for the scanner. */
export const AnimatedWidgetMapper = findWidgetView;

/** The widget types that the app draws or acts on. The server knows many more, for others. */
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
