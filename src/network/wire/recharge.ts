import type { Action } from './action';
import type { PrimitiveCard } from './card';
import type { DropdownOption, FormWidgetData } from './form';
import type { SearchBarValue } from './search';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type { ImageValue, RenderableComponent } from './value';
import type { NavigationBarData, Widget } from './widget';

/** Data of the widget on which the user chooses a recharge plan. It takes the whole page. */
export interface RechargeCardsSearchWidgetData {
  data?: {
    /** In the order in which they are shown. */
    rechargePlanCards?: RechargePlanCard[];
    /** The first category is open at first. */
    rechargeCategories?: string[];
    tags?: RechargePlanTag[];
  };
  style?: RechargeStyles;
  /**
   * A form with a field for each name in `RechargeFilterState`. The user can select several
   * options.
   */
  filters?: { data?: FormWidgetData };
  /** Runs with the id and the price of the plan that the user has chosen. */
  rechargeAction?: Action;
  searchBar?: { value?: SearchBarValue };
}

/** The navigation bar of this page. It also has the header that disappears as the user scrolls. */
export interface RechargeNavigationBarData extends NavigationBarData {
  /** Shown in the bar once the header has disappeared. */
  collapsedWidget?: Widget;
  /** The first row of the header. Its data contains the second row. */
  expandedWidget?: Widget<{ subWidget?: Widget }>;
}

export interface RechargePlanCard {
  rechargePlanId?: string | number;
  rechargePlanDetail?: RechargePlanDetail;
  /**
   * Codes. A plan with "DISCONTINUED" is only shown in search results, and one with
   * "PLAN_DISCONTINUED" can't be bought from its sheet.
   */
  tags?: string[];
  categories?: { categoryName?: string }[];
  rechargeActionTitle?: string;
}

/** The price of a plan and what it includes. */
export interface RechargePlanDetail {
  amountDetail?: RechargeDetailItem;
  validityDetail?: RechargeDetailItem;
  dataDetail?: RechargeDetailItem;
  /** Shown if the plan includes no data. */
  talktimeDetail?: RechargeDetailItem;
  description?: string;
  specialBenefits?: RechargeBenefit[];
}

interface RechargeDetailItem {
  /** The price in rupees, the days or the gigabytes. Filters compare this number. */
  value?: number;
  valueText?: string;
  /** Shown below the value. */
  label?: string;
}

export interface RechargeBenefit {
  imageUrl?: string;
  name?: string;
  description?: string;
}

/** The text for one of the codes in a plan's `tags`. */
export interface RechargePlanTag {
  type?: string;
  title?: string;
}

export interface RechargeStyles {
  /** The style of the price. */
  amount?: ServerTextStyle;
  rechargeButton?: RechargeButtonStyle;
  rechargeButtonInSheet?: RechargeButtonStyle;
  /** The keys are the codes of the tags. */
  tagStyleMap?: Record<string, { containerStyle?: ServerViewStyle; labelStyle?: ServerTextStyle }>;
}

export interface RechargeButtonStyle {
  containerStyle?: ServerViewStyle;
  labelStyle?: Pick<ServerTextStyle, 'fontWeight' | 'fontSize' | 'lineHeight' | 'color'>;
}

/** The selected options by the name of their field: "Amount", "Validity", "Data" or "Talktime". */
export type RechargeFilterState = Readonly<Record<string, readonly RangeFilterOption[]>>;

/** The range includes both limits. If a limit is missing, the range is open on that side. */
export interface RangeFilterOption extends DropdownOption {
  minRange?: number | null;
  maxRange?: number | null;
}

/** Shows one plan on an ordinary page. */
export interface RechargeDetailsWidgetData {
  rechargeHeader?: RechargePlanDetail;
  description?: {
    text?: string;
    style?: ServerTextStyle;
    showMoreButton?: { title?: string };
  };
  /** Cards or pictures. */
  benefits?: { renderableComponents?: RenderableComponent<PrimitiveCard | ImageValue>[] };
}
