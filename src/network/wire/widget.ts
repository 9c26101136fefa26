import type { LayoutChangeEvent } from 'react-native';
import type { Action } from './action';
import type { PrimitiveCard, RichCard } from './card';
import type { TextBoxFieldValue } from './form';
import type { SlotLayoutParams } from './page';
import type { ServerViewStyle } from './style';
import type { Tracking } from './tracking';
import type {
  ButtonValue,
  HeaderValue,
  ImageValue,
  RenderableComponent,
  RichTextValue,
  TagValue,
} from './value';

/** A block of a page. Nothing is shown for a type that the app doesn't know. */
export interface Widget<Data = unknown> {
  /** The name of a `WidgetTypeV4`. */
  type?: string;
  /** Chooses a variant of the type, if it has several. */
  viewType?: string;
  data?: Data;
  tracking?: Tracking;
  header?: { value?: HeaderValue };
}

/** The props of a widget's view. */
export interface WidgetProps<Data = unknown> {
  widgetData: Data;
  /** Changes with the data. Only then is the view rendered again. */
  dataId?: string;
  tracking?: Tracking;
  /** When the page on the screen was fetched, in epoch milliseconds. */
  lastUpdatedAt?: number;
  layoutParams?: SlotLayoutParams;
  /** For pages that need the height of the widget. */
  onLayoutWidgetItem?: (event: LayoutChangeEvent) => void;
}

export interface PageTitleData {
  pageTitle?: RenderableComponent<HeaderValue>;
}

export interface RichTextTitleData {
  renderableComponents?: RenderableComponent<RichTextValue>[];
  /** "PORTRAIT" puts the texts below each other. Otherwise they are side by side. */
  orientation?: string;
  containerStyle?: ServerViewStyle;
}

export interface ButtonListData {
  buttonList?: RenderableComponent<ButtonValue>[];
  /** The style of the row, if there are several buttons. */
  style?: ServerViewStyle;
}

/** A calendar in which the user selects days. The buttons send them. Dates are ISO texts. */
export interface DateRangeData {
  minValue?: string;
  /** The default is today. */
  maxValue?: string;
  currentDate?: string;
  buttonList?: RenderableComponent<ButtonValue>[];
}

/** A message with buttons. */
export interface DialogData extends ButtonListData {
  icon?: ImageValue;
  title?: { text?: string };
  description?: { text?: string };
}

export interface CardSummaryListData {
  renderableComponents?: RenderableComponent<PrimitiveCard>[];
  /** "LANDSCAPE" is a horizontal strip, and "GRID" has columns. Otherwise the list is vertical. */
  orientation?: PrimitiveCard['orientation'];
  numGridColumns?: number;
  containerStyle?: ServerViewStyle;
  gap?: number;
  /** The space between the columns of a grid. */
  colGap?: number;
  /** Its title is shown in place of the cards. */
  failCard?: { value?: { style?: ServerViewStyle; title?: RichTextValue } };
}

/** Tabs that each show a page. The `action` of a tab names its page. */
export interface TabViewData {
  renderableComponents?: RenderableComponent<{ displayText?: string }>[];
}

/** Has the user choose the SIM card to which the phone is bound. */
export interface SimSelectionData {
  /** `action` sends the chosen SIM card. */
  submitButton?: { value?: ButtonValue; action?: Action };
  /** If there is only one SIM card, it is chosen without asking the user. */
  autoSelectSingleSim?: boolean;
}

/** The bar at the top of a page. It replaces the standard header. */
export interface NavigationBarData {
  /** The first button of the bar. Only its `image` is shown. */
  closeButton?: RenderableComponent<ButtonValue>;
  /** A picture that can be tapped. For "REFERRAL_HOMEPAGE_BUTTON", the app has its own drawing. */
  image?: RenderableComponent<ImageValue>;
  title?: RenderableComponent<NavigationBarTitle>;
  tagValue?: Pick<TagValue, 'text' | 'textColor' | 'backgroundColor'>;
  /** Shown on the right. */
  actions?: NavigationBarItem[];
}

export interface NavigationBarTitle {
  /** Without this flag, none of the other fields are shown. */
  showImageAndTitle?: boolean;
  title?: string;
  subtitle?: string;
  richTitle?: RichTextValue;
  icon?: ImageValue;
}

/** Shown as its icon, or as its button if it has no icon. */
export type NavigationBarItem = RenderableComponent<{ icon?: ImageValue; button?: ButtonValue }>;

/** The user's own QR code. */
export interface QRDisplayData {
  /** The text to encode. */
  uri?: string;
}

/** The scanner of a scan-and-pay page. */
export interface CameraHolderWidgetData {
  /** Decides which amount page opens after a scan, and with which parameters. */
  successAction?: Action;
  /** Shown below the scanner. */
  subWidget?: Widget;
}

/** The scanner card of the home page. */
export interface QRScannerWidgetData {
  /** Decides which amount page opens after a scan, and with which parameters. */
  successAction?: Action;
  /** Shown below the artwork. */
  scannerText?: RichTextValue;
  scannerTextAction?: Action;
  /** Shown while the camera is off. */
  buttonList?: RenderableComponent<ButtonValue>[];
  /** Shown while the camera is on. */
  buttonListCameraOpen?: RenderableComponent<ButtonValue>[];
  /** The style of both lists. */
  buttonListStyle?: ServerViewStyle;
}

/** The amount of a payment, the account that pays, and the button that starts the payment. */
export interface AmountWidgetData {
  amountInput?: TextBoxFieldValue | null;
  noteInput?: TextBoxFieldValue | null;
  /** The account that pays. A tap lets the user choose another one. */
  primaryBankCard?: RenderableComponent<RichCard> | null;
  payButton?: RenderableComponent<ButtonValue>;
}

/** A picture at the bottom of a page. */
export interface FooterWidgetData {
  imageValue?: ImageValue;
}
