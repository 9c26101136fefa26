import type { CurrencyType } from '@/platform/text/amounts';
import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { CardBodyRow } from './card';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type {
  ButtonValue,
  ContainerImageValue,
  ImageValue,
  RenderableComponent,
  RichTextValue,
  TagValue,
} from './value';

/** The data of a form widget. */
export interface FormWidgetData {
  /** Sent back with the values of the form. */
  formId?: string;
  renderableComponents?: (RenderableComponent<FormFieldValue> | null)[];
  submitButton?: SubmitButtonData;
  containerStyle?: ServerViewStyle;
  /** Only for forms that filter a list. */
  applyButton?: RenderableComponent<ButtonValue>;
  clearAllButton?: RenderableComponent<ButtonValue>;
}

/** The kinds of form fields. Most of them are drawn as text boxes. */
export const FormFieldType = sameText(
  'TEXT',
  'DROPDOWN',
  'DROPDOWN_V0',
  'ADDRESS',
  'NUMBER',
  'PAN_NUMBER',
  'DATE',
  'DATE_V0',
  'DATE_RANGE',
  'CONFIRM_TEXT_BOX',
  'CONFIRM_TEXT_BOX_V2',
  'IFSC_CODE',
  'TEXT_BOX',
  'TEXT_BOX_V0',
  'OTP',
  'CREDIT_CARD',
  'CHECKBOX',
  'ADDRESS_SELECTION',
  'RICH_SELECT',
  'SLOT_PICKER',
  'CONTACT',
  'ADDRESS_PICKER',
  'FULL_NAME_TEXT_BOX',
  'TEXT_BOX_SIMPLE',
  'CAPTCHA',
  'RICH_TEXT_BOX',
  'SUBMIT_BUTTON',
  'BUTTON',
  'AUTO_SUGGEST',
  'CARD_CVV',
  'CARD_NUMBER',
  'NOTE',
  'OTP_BOX',
  'PRICE_TEXT_BOX',
  'PRICE_TEXT_BOX_V0',
  'TEXT_BOX_BORDER',
  'ADS_TEXT_BOX',
  'ADS_DROPDOWN',
  'IMAGE',
  'IFSC_CODE_V2',
  'MULTI_DROPDOWN',
  'AUTO_SUGGEST_BOX',
  'RANGE',
  'ACTION',
  'ADORNMENT_TEXT',
  'MASKED_NUMBER',
  'CURRENCY',
  'CUSTOM',
  'RANGE_MAP',
  'SEARCH_BOX',
  'RICH_CARD',
);
export type FormFieldType = keyof typeof FormFieldType;

/**
 * The fields that all form fields have, and those that the form itself uses. The views of the
 * different kinds use one of the more specific types below.
 */
export interface FormFieldValue {
  /** For example "TextBoxFormFieldValue". Not used by the app. */
  type?: string;
  formFieldType?: FormFieldType;
  /** Identifies the field in the form, in the sent values and in the server's error messages. */
  name?: string;
  label?: string;
  /** The form can't be sent while the field is empty. */
  mandatory?: boolean;
  disabled?: boolean;
  /** How the field looks. Each kind has its own values. */
  viewType?: string;
  validationRuleList?: ValidationRule[];
  title?: RichTextValue;
  containerStyle?: ServerViewStyle;
  outerContainerStyle?: ServerViewStyle;
  /** The initial value of a text box. */
  value?: string;
  /** The initial value of a date or a checkbox. */
  defaultValue?: string | boolean;
  /** The options that are selected at first. A list if the user can select several. */
  selectedOption?: DropdownOption | DropdownOption[];
  options?: DropdownOption[];
  /** A `TextBoxInputType` or a `DropdownInputType`. */
  inputType?: string;
  /** Chooses the view of a CUSTOM field. The view also uses the other fields of this object. */
  customFieldData?: { customFieldType?: string };
}

export const ValidationRuleType = sameText('REGEX', 'FIELD_COMPARE', 'TRIGGER_ACTION');
export type ValidationRuleType = keyof typeof ValidationRuleType;

/** How a value must compare to another one. */
export const FormFieldOperator = sameText(
  'NOT_EQUALS',
  'EQUALS',
  'GREATER_THAN',
  'LESSER_THAN',
  'GREATER_THAN_OR_EQUAL',
  'LESSER_THAN_OR_EQUAL',
);
export type FormFieldOperator = keyof typeof FormFieldOperator;

export interface ValidationRule {
  ruleType?: ValidationRuleType;
  regex?: string;
  compareWithFieldName?: string;
  /** Used if `compareWithFieldName` is missing. */
  compareWithValue?: number | string;
  operation?: FormFieldOperator;
  errorMessage?: string;
  /** Not used by the app, which checks all rules after each change. */
  validateOnSubmit?: boolean;
  interactionType?: string;
}

/** The keyboard of a text box. Some types also have a special input. */
export const TextBoxInputType = sameText(
  'DEFAULT',
  'NUMBER_PAD',
  'DECIMAL_PAD',
  'NUMERIC',
  'EMAIL_ADDRESS',
  'PHONE_PAD',
  'CURRENCY',
  'MASKED_NUMBER',
  'ADORNMENT',
  'REMARKS',
  'NO_EMOJI',
);
export type TextBoxInputType = keyof typeof TextBoxInputType;

export const AutoCapitalize = sameText('characters', 'words', 'sentences', 'none');
export type AutoCapitalize = keyof typeof AutoCapitalize;

export const Position = sameText(
  'TOP',
  'BOTTOM',
  'LEFT',
  'RIGHT',
  'CENTER',
  'TOP_LEFT',
  'TOP_RIGHT',
  'BOTTOM_LEFT',
  'BOTTOM_RIGHT',
  'START',
  'END',
);
export type Position = keyof typeof Position;

export interface TextBoxFieldValue extends FormFieldValue {
  inputType?: TextBoxInputType;
  placeholder?: string;
  /** Shown below the box while the field has no errors. */
  subText?: string;
  minCharacters?: number;
  maxCharacters?: number;
  letterCase?: string;
  autoCapitalize?: AutoCapitalize;
  secureTextEntry?: boolean;
  autoFocus?: boolean;
  /** The user can't type a text that doesn't match this pattern. */
  validationRegex?: string;
  /** Shown at the end of the input. */
  next?: RenderableComponent<RichTextValue>;
  tooltipText?: RichTextValue;

  /** For MASKED_NUMBER: shown in place of the characters that the user doesn't type. */
  mask?: string;
  /** How many of the `maxCharacters` characters the mask replaces. */
  maskLength?: number;
  /** START or END. */
  maskPosition?: Position;
  preFilledData?: string;
  /** The positions after which a space is shown. 4 means after the fourth typed character. */
  specialCharIndices?: number[];

  /** For CURRENCY. */
  currencyType?: CurrencyType;
  maxAmount?: number | string;
  minAmount?: number | string;
  inputStyle?: ServerTextStyle;

  /** For ADORNMENT: `text` is shown on the left of the input, unless this is RIGHT. */
  position?: Position;
  text?: string;
}

/** The `customFieldData` of the field for a code that arrives by SMS. */
export interface OtpFieldData {
  customFieldType?: string;
  /** The number of digits. The default is 4. */
  length?: number;
  /** "OUTLINED" draws boxes. Otherwise the digits are underlined. */
  viewType?: string;
  /**
   * The button that requests another code. It is missing without a value, and disabled if its title
   * is "Retry Later".
   */
  resendText?: RenderableComponent<{ title?: string }>;
}

/**
 * One of the two amounts for the automatic top-up of UPI Lite. The user chooses from
 * `suggestionOptions`.
 */
export interface AutoLoadAmountField extends TextBoxFieldValue {
  /** Each title consists of a currency sign and an amount. */
  suggestionOptions?: { suggestions?: RenderableComponent<ButtonValue>[] };
}

/**
 * The same amount, chosen from a row of pills. The amount of a pill is the `actualTitle` of its
 * button.
 */
export interface AutoLoadAmountPillField {
  name?: string;
  title?: RichTextValue;
  options?: AmountPill[];
  selectedOption?: AmountPill;
}

export interface AmountPill {
  actionButton?: RenderableComponent<ButtonValue>;
}

/** For UPI_AUTOLOAD_EDIT_AMOUNT and its V2, which have different types of amounts. */
export interface AutoLoadFieldData<Amount = AutoLoadAmountField> {
  customFieldType?: string;
  /** Money is loaded when the balance is below this amount. */
  autoloadThresholdAmount?: Amount;
  /** The amount that is loaded each time. */
  autoloadAmount?: Amount;
}

/** The formats of typed dates. */
export const DateFormatter = sameText('DD_MM', 'DD_MM_YY', 'DD_MM_YYYY', 'MM_YY', 'MM_YYYY');
export type DateFormatter = keyof typeof DateFormatter;

export interface DateFieldValue extends FormFieldValue {
  defaultValue?: string;
  /** The default is MM_YY. */
  dateFormatter?: DateFormatter;
  /** Always DD/MM/YYYY, whatever `dateFormatter` says. */
  minValue?: string;
  maxValue?: string;
  minValueError?: string;
  maxValueError?: string;
  subText?: string;
  autoFocus?: boolean;
  inputStyle?: ServerTextStyle;
}

export interface DateRangeFieldValue extends FormFieldValue {
  /** Its `dateFormatter` is used for both dates. */
  startDate?: DateFieldValue;
  endDate?: DateFieldValue;
}

export interface CheckboxFieldValue extends FormFieldValue {
  defaultValue?: boolean;
  /** The text of this value is the label. */
  actionText?: RenderableComponent<RichTextValue>;
  /** Shown after the label. */
  multipleActionText?: RenderableComponent<RichTextValue>[];
}

/** How options are selected. Only CHECKBOX allows several. */
export const DropdownInputType = sameText('RADIO', 'CHECKBOX', 'DROPDOWN_OPTION', 'FLAT_INPUT');
export type DropdownInputType = keyof typeof DropdownInputType;

/** DROPDOWN is a closed box that opens a list. The others always show all options. */
export const DropdownDisplayType = sameText('INLINE', 'DROPDOWN', 'DROPDOWN_V0', 'BUTTON_LIST');
export type DropdownDisplayType = keyof typeof DropdownDisplayType;

export const DropdownCellViewType = sameText('RICH', 'FLAT_INPUT');
export type DropdownCellViewType = keyof typeof DropdownCellViewType;

export const DropdownType = sameText('PLAIN_TEXT', 'IMAGE', 'RANGE', 'PLAIN_TEXT_RADIO');
export type DropdownType = keyof typeof DropdownType;

export interface DropdownFieldValue extends FormFieldValue {
  inputType?: DropdownInputType;
  displayType?: DropdownDisplayType;
  viewType?: DropdownCellViewType;
  gridViewInfo?: { columns?: number };
  addOptionButton?: RenderableComponent<ButtonValue>;
}

/** One of the options that a field offers. */
export interface DropdownOption {
  type?: DropdownType;
  /** The value of the field when this option is selected. */
  id?: string;
  title?: string;
  titleStyle?: ServerTextStyle;
  subtitle?: RenderableComponent<RichTextValue>;
  image?: ImageValue | ContainerImageValue;
  disabled?: boolean;
  /** Shown in place of the checkbox or radio button while the option is disabled. */
  disabledIcon?: ImageValue;
  tagValue?: TagValue;
  actionButton?: RenderableComponent<ButtonValue>;
  body?: CardBodyRow[];
  /** A press anywhere in the row selects the option. */
  fullWidthPress?: boolean;
}

/** A row or picture that runs an action. It has no value. */
export interface ActionFieldValue extends FormFieldValue {
  image?: ImageValue;
  renderableImage?: RenderableComponent<ImageValue>;
  description?: RichTextValue;
  tagValue?: TagValue;
  next?: RenderableComponent<ButtonValue>;
}

/** For PINCODE: three inputs. The answer to the pincode's action fills in the last two. */
export interface PincodeFieldData {
  customFieldType?: string;
  pincode?: RenderableComponent<FormFieldValue>;
  city?: FormFieldValue;
  state?: FormFieldValue;
}

/** How suggestions look: RICH shows them on a card, FLAT as rows with wide gaps. */
export const SearchOptionViewType = sameText('RICH', 'FLAT');
export type SearchOptionViewType = keyof typeof SearchOptionViewType;

/** For SEARCH_BOX: an input with suggestions from the server. */
export interface SearchBoxFieldData {
  customFieldType?: string;
  searchBox?: FormFieldValue;
  /** The search starts at this many characters. Without it, there is no search. */
  minCharsToSearch?: number;
  searchBoxAction?: Action;
  searchOptionViewType?: SearchOptionViewType;
  searchOptionTextStyle?: ServerTextStyle;
}

export const ConsentResponseType = sameText('DEFAULT', 'CHECKBOX', 'ACTION_TEXT', 'MULTI_CHECKBOX');
export type ConsentResponseType = keyof typeof ConsentResponseType;

/** The text that the user agrees to by sending the form. */
export interface ConsentValue {
  consentType?: ConsentResponseType;
  text?: { text?: string; subText?: string };
  checkboxField?: RenderableComponent<CheckboxFieldValue>;
  checkboxFields?: RenderableComponent<CheckboxFieldValue>[];
  actionTexts?: RenderableComponent<RichTextValue>[];
}

/** The directions in which buttons are laid out. The server uses this misspelt name. */
export const ButtonsOrientaionType = sameText('ROW', 'COLUMN', 'ROW_REVERSE', 'COLUMN_REVERSE');
export type ButtonsOrientaionType = keyof typeof ButtonsOrientaionType;

/** The submit button of a form, with all that belongs to it. Some pages have one without a form. */
export interface SubmitButtonData {
  /** Nothing is shown if its value or its action is missing. */
  button?: RenderableComponent<ButtonValue>;
  consent?: ConsentValue;
  headerValue?: SubmitCaption;
  footerValue?: SubmitCaption;
  secondaryButtons?: RenderableComponent<ButtonValue>[];
  buttonOrientation?: ButtonsOrientaionType;
  /** Hides the main button, but not the rest. */
  hidden?: boolean;
  /** The form is sent automatically once the user has changed all fields that have a value. */
  autoSubmit?: boolean;
  /** The button stays below the page while the page scrolls. */
  sticky?: boolean;
  containerStyle?: ServerViewStyle;
}

/** A title and a picture above or below the buttons. */
export interface SubmitCaption {
  value?: {
    titleValue?: { text?: string; style?: ServerTextStyle; image?: ImageValue };
    imageValue?: ImageValue;
  };
}

/** The state of a consent checkbox as it is sent. The server expects the misspelt name. */
export interface ConsentCheckboxState {
  isChecked: boolean;
  mondatory: boolean;
  index: number;
  name?: string;
}
