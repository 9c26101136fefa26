import type { Action } from './action';
import type { PrimitiveCard } from './card';
import type { DropdownOption, FormWidgetData } from './form';
import type { SearchBarValue } from './search';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type { ImageValue, RenderableComponent } from './value';
import type { NavigationBarData, Widget } from './widget';

/** Data of the widget that makes a page one on which people choose a plan. */
export interface RechargeCardsSearchWidgetData {
  data?: {
    /** In the order in which they are listed. */
    rechargePlanCards?: RechargePlanCard[];
    /** The page opens with the first. */
    rechargeCategories?: string[];
    tags?: RechargePlanTag[];
  };
  style?: RechargeStyles;
  /** One field of several options for each name in `RechargeFilterState`. */
  filters?: { data?: FormWidgetData };
  /** Runs with the id and the price of the chosen plan. */
  rechargeAction?: Action;
  searchBar?: { value?: SearchBarValue };
}

/** The navigation bar of such a page, which also brings the header that gives way to the plans. */
export interface RechargeNavigationBarData extends NavigationBarData {
  /** Stands in the bar once the header has gone. */
  collapsedWidget?: Widget;
  /** The header's first row, which has the second one in its data. */
  expandedWidget?: Widget<{ subWidget?: Widget }>;
}

export interface RechargePlanCard {
  rechargePlanId?: string | number;
  rechargePlanDetail?: RechargePlanDetail;
  /** Codes. With "DISCONTINUED" a plan can only be found, with "PLAN_DISCONTINUED" its sheet sells nothing. */
  tags?: string[];
  categories?: { categoryName?: string }[];
  rechargeActionTitle?: string;
}

/** What a plan costs and gives. */
export interface RechargePlanDetail {
  amountDetail?: RechargeDetailItem;
  validityDetail?: RechargeDetailItem;
  dataDetail?: RechargeDetailItem;
  /** Shown where no data comes with the plan. */
  talktimeDetail?: RechargeDetailItem;
  description?: string;
  specialBenefits?: RechargeBenefit[];
}

interface RechargeDetailItem {
  /** The price in rupees, days, gigabytes: what filters compare. */
  value?: number;
  valueText?: string;
  /** Stands below the value. */
  label?: string;
}

export interface RechargeBenefit {
  imageUrl?: string;
  name?: string;
  description?: string;
}

/** How a code among a plan's `tags` is shown. */
export interface RechargePlanTag {
  type?: string;
  title?: string;
}

export interface RechargeStyles {
  /** Of the price. */
  amount?: ServerTextStyle;
  rechargeButton?: RechargeButtonStyle;
  rechargeButtonInSheet?: RechargeButtonStyle;
  /** By the code of a tag. */
  tagStyleMap?: Record<string, { containerStyle?: ServerViewStyle; labelStyle?: ServerTextStyle }>;
}

export interface RechargeButtonStyle {
  containerStyle?: ServerViewStyle;
  labelStyle?: Pick<ServerTextStyle, 'fontWeight' | 'fontSize' | 'lineHeight' | 'color'>;
}

/** The chosen options by the name of their field: "Amount", "Validity", "Data" or "Talktime". */
export type RechargeFilterState = Readonly<Record<string, readonly RangeFilterOption[]>>;

/** Both ends belong to the range; without one it is open. */
export interface RangeFilterOption extends DropdownOption {
  minRange?: number | null;
  maxRange?: number | null;
}

/** One plan on an ordinary page. */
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
