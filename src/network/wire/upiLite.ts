import type { SubmitButtonData, TextBoxFieldValue } from './form';
import type { ButtonValue, RenderableComponent, RichTextValue, TagValue } from './value';

/**
 * The page on which the user loads money into the UPI Lite wallet, and can turn on automatic
 * top-ups.
 */
export interface UPILiteAddMoneyWidgetData {
  amountInput?: AmountInputValue;
  /** A tap on a chip enters its `actualTitle` as the amount. */
  amountChips?: RenderableComponent<ButtonValue>[];
  /** Stays below the page while the page scrolls. */
  submitButton?: SubmitButtonData;
  autoLoadSummary?: AutoLoadSummaryData;
  amountLimitText?: RichTextValue;
}

/** The amount is sent in the field that `name` names. */
export interface AmountInputValue extends TextBoxFieldValue {
  /** Shown below the field while the amount is valid. */
  subText?: string;
}

/** The settings of automatic top-ups. They are a widget of their own, or part of the one above. */
export interface AutoLoadSummaryData {
  infoSection?: {
    /** If set, the card shows a switch and ignores the other fields. */
    notActivated?: {
      /** Whether the switch is on at first. */
      selected?: { fallbackValue?: boolean };
      selectedContentValue?: { value?: AutoLoadTexts };
      unSelectedContentValue?: { value?: AutoLoadTexts };
    };
    activated?: AutoLoadTexts & {
      tagValue?: TagValue;
      button?: RenderableComponent<ButtonValue>;
    };
  };
  /** Both subtitles consist of a currency sign and an amount. The sign has one character. */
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
