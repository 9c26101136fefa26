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

export interface PageTitleData {
  pageTitle?: RenderableComponent<HeaderValue>;
}

export interface RichTextTitleData {
  renderableComponents?: RenderableComponent<RichTextValue>[];
  /** "PORTRAIT" puts the texts below each other, anything else side by side. */
  orientation?: string;
  containerStyle?: ServerViewStyle;
}

export interface ButtonListData {
  buttonList?: RenderableComponent<ButtonValue>[];
  /** Of the row that several buttons stand in. */
  style?: ServerViewStyle;
}

/** A calendar on which people mark the days that its buttons send. Days are ISO texts. */
export interface DateRangeData {
  minValue?: string;
  /** Today when left out. */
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
  /** "LANDSCAPE" is a strip, "GRID" has columns; any other list runs down the page. */
  orientation?: PrimitiveCard['orientation'];
  numGridColumns?: number;
  containerStyle?: ServerViewStyle;
  gap?: number;
  /** Between the columns of a grid. */
  colGap?: number;
  /** Its title stands in for the cards. */
  failCard?: { value?: { style?: ServerViewStyle; title?: RichTextValue } };
}

/** Titles over a row of pages: the `action` of each names its page. */
export interface TabViewData {
  renderableComponents?: RenderableComponent<{ displayText?: string }>[];
}

/** The phone's SIM cards, for the user to choose the one that binds the phone. */
export interface SimSelectionData {
  /** `action` sends the choice. */
  submitButton?: { value?: ButtonValue; action?: Action };
  /** A lone SIM card is chosen without asking. */
  autoSelectSingleSim?: boolean;
}

/** The bar at the top of a page, in place of the standard header. */
export interface NavigationBarData {
  /** The leading button, drawn as its `image`. */
  closeButton?: RenderableComponent<ButtonValue>;
  /** A picture that can be tapped; the app has a drawing for "REFERRAL_HOMEPAGE_BUTTON". */
  image?: RenderableComponent<ImageValue>;
  title?: RenderableComponent<NavigationBarTitle>;
  tagValue?: Pick<TagValue, 'text' | 'textColor' | 'backgroundColor'>;
  /** Stand on the right. */
  actions?: NavigationBarItem[];
}

export interface NavigationBarTitle {
  /** Without it no title is drawn, whatever else is here. */
  showImageAndTitle?: boolean;
  title?: string;
  subtitle?: string;
  richTitle?: RichTextValue;
  icon?: ImageValue;
}

/** Drawn as its icon, or as a button where it has none. */
export type NavigationBarItem = RenderableComponent<{ icon?: ImageValue; button?: ButtonValue }>;

/** The user's own code. */
export interface QRDisplayData {
  /** The text to encode. */
  uri?: string;
}

/** The scanner of a scan-and-pay page. */
export interface CameraHolderWidgetData {
  /** Chooses and fills the amount page. */
  successAction?: Action;
  /** A strip under the scanner. */
  subWidget?: Widget;
}

/** The scanner card of the home page. */
export interface QRScannerWidgetData {
  /** Chooses and fills the amount page. */
  successAction?: Action;
  /** Under the artwork. */
  scannerText?: RichTextValue;
  scannerTextAction?: Action;
  /** While the camera is off. */
  buttonList?: RenderableComponent<ButtonValue>[];
  /** While it shows a picture. */
  buttonListCameraOpen?: RenderableComponent<ButtonValue>[];
  /** Of either list. */
  buttonListStyle?: ServerViewStyle;
}

/** The amount of a payment, who pays it and the button that pays. */
export interface AmountWidgetData {
  amountInput?: TextBoxFieldValue | null;
  noteInput?: TextBoxFieldValue | null;
  /** The account that pays; a tap chooses another. */
  primaryBankCard?: RenderableComponent<RichCard> | null;
  payButton?: RenderableComponent<ButtonValue>;
}

/** A picture at the end of a page. */
export interface FooterWidgetData {
  imageValue?: ImageValue;
}
