import type { SubmitButtonData, TextBoxFieldValue } from './form';
import type { ButtonValue, RenderableComponent, RichTextValue, TagValue } from './value';

/** What people load into their UPI Lite wallet, and whether it is to load itself from then on. */
export interface UPILiteAddMoneyWidgetData {
  amountInput?: AmountInputValue;
  /** The `actualTitle` of each is the amount that a tap enters. */
  amountChips?: RenderableComponent<ButtonValue>[];
  /** Stands below the page. */
  submitButton?: SubmitButtonData;
  autoLoadSummary?: AutoLoadSummaryData;
  amountLimitText?: RichTextValue;
}

/** `name` is the field under which the amount is sent. */
export interface AmountInputValue extends TextBoxFieldValue {
  /** Below the field while nothing is wrong. */
  subText?: string;
}

/** How the wallet loads itself: the data of a widget, and a part of the one above. */
export interface AutoLoadSummaryData {
  infoSection?: {
    /** With it the card has a switch, whatever else is here. */
    notActivated?: {
      /** Where the switch starts. */
      selected?: { fallbackValue?: boolean };
      selectedContentValue?: { value?: AutoLoadTexts };
      unSelectedContentValue?: { value?: AutoLoadTexts };
    };
    activated?: AutoLoadTexts & {
      tagValue?: TagValue;
      button?: RenderableComponent<ButtonValue>;
    };
  };
  /** Both subtitles are a currency sign of one character and an amount. */
  modifySection?: {
    triggerTitle?: RichTextValue;
    triggerSubtitle?: RichTextValue;
    autoLoadTitle?: RichTextValue;
    autoLoadSubtitle?: RichTextValue;
    button?: RenderableComponent<ButtonValue>;
  };
  detailSection?: {
    dateSection?: {
      startDateTitle?: RichTextValue;
      startDateValue?: RichTextValue;
      endDateTitle?: RichTextValue;
      endDateValue?: RichTextValue;
    };
    actions?: RenderableComponent<ButtonValue>[];
  };
  submitButton?: SubmitButtonData;
}

interface AutoLoadTexts {
  title?: RichTextValue;
  subtitle?: RichTextValue;
}
