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
  /** Sent back with the form. */
  formId?: string;
  renderableComponents?: (RenderableComponent<FormFieldValue> | null)[];
  submitButton?: SubmitButtonData;
  containerStyle?: ServerViewStyle;
  /** Of a form that filters a list. */
  applyButton?: RenderableComponent<ButtonValue>;
  clearAllButton?: RenderableComponent<ButtonValue>;
}

/** The kinds of fields. Most of them are drawn as text boxes. */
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
 * What every field has, and what the form reads of some kinds before it draws them. The view of a
 * kind reads the record as one of the types below.
 */
export interface FormFieldValue {
  /** Such as "TextBoxFormFieldValue"; read by nobody. */
  type?: string;
  formFieldType?: FormFieldType;
  /** The field's key in the form, in what is sent and in the server's errors. */
  name?: string;
  label?: string;
  /** The form can't be sent while the field is empty. */
  mandatory?: boolean;
  disabled?: boolean;
  /** The look, in words of the kind's own. */
  viewType?: string;
  validationRuleList?: ValidationRule[];
  title?: RichTextValue;
  containerStyle?: ServerViewStyle;
  outerContainerStyle?: ServerViewStyle;
  /** What the field starts with: a text box, … */
  value?: string;
  /** … a date or a checkbox, … */
  defaultValue?: string | boolean;
  /** … or a choice; of several ones, a list. */
  selectedOption?: DropdownOption | DropdownOption[];
  options?: DropdownOption[];
  /** A `TextBoxInputType` or a `DropdownInputType`. */
  inputType?: string;
  /** Names the app's own view for a CUSTOM field, which reads the rest of the record. */
  customFieldData?: { customFieldType?: string };
}

export const ValidationRuleType = sameText('REGEX', 'FIELD_COMPARE', 'TRIGGER_ACTION');
export type ValidationRuleType = keyof typeof ValidationRuleType;

/** How a value has to stand to the one that it is compared with. */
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
  /** Counts where no field is named. */
  compareWithValue?: number | string;
  operation?: FormFieldOperator;
  errorMessage?: string;
  /** Makes no difference here: every rule runs on each change. */
  validateOnSubmit?: boolean;
  interactionType?: string;
}

/** Keyboard of a text box; four of them also choose a special input. */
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
  /** Stands under the box while the field has no errors. */
  subText?: string;
  minCharacters?: number;
  maxCharacters?: number;
  letterCase?: string;
  autoCapitalize?: AutoCapitalize;
  secureTextEntry?: boolean;
  autoFocus?: boolean;
  /** A typed text that it doesn't match is refused. */
  validationRegex?: string;
  /** Stands at the end of the input. */
  next?: RenderableComponent<RichTextValue>;
  tooltipText?: RichTextValue;

  /** MASKED_NUMBER: stands for the characters that aren't typed. */
  mask?: string;
  /** How many of `maxCharacters` the mask stands for. */
  maskLength?: number;
  /** START or END. */
  maskPosition?: Position;
  preFilledData?: string;
  /** Each is followed by a space: 4 stands for the fourth typed character. */
  specialCharIndices?: number[];

  /** CURRENCY */
  currencyType?: CurrencyType;
  maxAmount?: number | string;
  minAmount?: number | string;
  inputStyle?: ServerTextStyle;

  /** ADORNMENT: `text` stands beside the input, on the left unless this is RIGHT. */
  position?: Position;
  text?: string;
}

/** `customFieldData` of the app's own field for a code that comes by SMS. */
export interface OtpFieldData {
  customFieldType?: string;
  /** How many digits it has; 4 where there is none. */
  length?: number;
  /** OUTLINED or underlined boxes. */
  viewType?: string;
  /** Without a value no other code can be asked for; with the title "Retry Later" not yet. */
  resendText?: RenderableComponent<{ title?: string }>;
}

/** One of the two amounts of UPI Lite's automatic top-up, picked from `suggestionOptions`. */
export interface AutoLoadAmountField extends TextBoxFieldValue {
  /** Each title is a currency sign and an amount. */
  suggestionOptions?: { suggestions?: RenderableComponent<ButtonValue>[] };
}

/** The same as a row of pills. The amount of each is the `actualTitle` of its button. */
export interface AutoLoadAmountPillField {
  name?: string;
  title?: RichTextValue;
  options?: AmountPill[];
  selectedOption?: AmountPill;
}

export interface AmountPill {
  actionButton?: RenderableComponent<ButtonValue>;
}

/** UPI_AUTOLOAD_EDIT_AMOUNT and its V2, each with its own kind of amounts. */
export interface AutoLoadFieldData<Amount = AutoLoadAmountField> {
  customFieldType?: string;
  /** The balance below which money is loaded. */
  autoloadThresholdAmount?: Amount;
  /** What is loaded each time. */
  autoloadAmount?: Amount;
}

/** The layouts of typed dates. */
export const DateFormatter = sameText('DD_MM', 'DD_MM_YY', 'DD_MM_YYYY', 'MM_YY', 'MM_YYYY');
export type DateFormatter = keyof typeof DateFormatter;

export interface DateFieldValue extends FormFieldValue {
  defaultValue?: string;
  /** MM_YY where there is none. */
  dateFormatter?: DateFormatter;
  /** DD/MM/YYYY, whatever the layout. */
  minValue?: string;
  maxValue?: string;
  minValueError?: string;
  maxValueError?: string;
  subText?: string;
  autoFocus?: boolean;
  inputStyle?: ServerTextStyle;
}

export interface DateRangeFieldValue extends FormFieldValue {
  /** Its layout counts for both. */
  startDate?: DateFieldValue;
  endDate?: DateFieldValue;
}

export interface CheckboxFieldValue extends FormFieldValue {
  defaultValue?: boolean;
  /** Its `text` is the label. */
  actionText?: RenderableComponent<RichTextValue>;
  /** Stand after the label. */
  multipleActionText?: RenderableComponent<RichTextValue>[];
}

/** How options are picked: only CHECKBOX takes several. */
export const DropdownInputType = sameText('RADIO', 'CHECKBOX', 'DROPDOWN_OPTION', 'FLAT_INPUT');
export type DropdownInputType = keyof typeof DropdownInputType;

/** DROPDOWN is a closed box that opens a list; the others show all options at once. */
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

/** One choice of a field that offers several. */
export interface DropdownOption {
  type?: DropdownType;
  /** What choosing it gives. */
  id?: string;
  title?: string;
  titleStyle?: ServerTextStyle;
  subtitle?: RenderableComponent<RichTextValue>;
  image?: ImageValue | ContainerImageValue;
  disabled?: boolean;
  /** Stands in place of the choice's mark while it is disabled. */
  disabledIcon?: ImageValue;
  tagValue?: TagValue;
  actionButton?: RenderableComponent<ButtonValue>;
  body?: CardBodyRow[];
  /** A press anywhere in its row chooses it. */
  fullWidthPress?: boolean;
}

/** A row or picture that runs an action and never has a value. */
export interface ActionFieldValue extends FormFieldValue {
  image?: ImageValue;
  renderableImage?: RenderableComponent<ImageValue>;
  description?: RichTextValue;
  tagValue?: TagValue;
  next?: RenderableComponent<ButtonValue>;
}

/** PINCODE: three inputs, the last two of which the answer to the pincode's action fills in. */
export interface PincodeFieldData {
  customFieldType?: string;
  pincode?: RenderableComponent<FormFieldValue>;
  city?: FormFieldValue;
  state?: FormFieldValue;
}

/** The look of a list of suggestions: on a card, or rows with wide gaps. */
export const SearchOptionViewType = sameText('RICH', 'FLAT');
export type SearchOptionViewType = keyof typeof SearchOptionViewType;

/** SEARCH_BOX: an input with suggestions from the server. */
export interface SearchBoxFieldData {
  customFieldType?: string;
  searchBox?: FormFieldValue;
  /** There is no search without this number. */
  minCharsToSearch?: number;
  searchBoxAction?: Action;
  searchOptionViewType?: SearchOptionViewType;
  searchOptionTextStyle?: ServerTextStyle;
}

export const ConsentResponseType = sameText('DEFAULT', 'CHECKBOX', 'ACTION_TEXT', 'MULTI_CHECKBOX');
export type ConsentResponseType = keyof typeof ConsentResponseType;

/** What the user agrees to by sending the form. */
export interface ConsentValue {
  consentType?: ConsentResponseType;
  text?: { text?: string; subText?: string };
  checkboxField?: RenderableComponent<CheckboxFieldValue>;
  checkboxFields?: RenderableComponent<CheckboxFieldValue>[];
  actionTexts?: RenderableComponent<RichTextValue>[];
}

/** The main-axis directions of the buttons, spelt so on the wire. */
export const ButtonsOrientaionType = sameText('ROW', 'COLUMN', 'ROW_REVERSE', 'COLUMN_REVERSE');
export type ButtonsOrientaionType = keyof typeof ButtonsOrientaionType;

/** The end of a form, or one that stands by itself. */
export interface SubmitButtonData {
  /** Without a value or an action there is no submit area. */
  button?: RenderableComponent<ButtonValue>;
  consent?: ConsentValue;
  headerValue?: SubmitCaption;
  footerValue?: SubmitCaption;
  secondaryButtons?: RenderableComponent<ButtonValue>[];
  buttonOrientation?: ButtonsOrientaionType;
  /** Of the area, only the main button isn't drawn. */
  hidden?: boolean;
  /** The form sends itself once the user has changed every filled field. */
  autoSubmit?: boolean;
  /** It stands below the page's body. */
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

/** A box of a consent as it is sent, spelt so. */
export interface ConsentCheckboxState {
  isChecked: boolean;
  mondatory: boolean;
  index: number;
  name?: string;
}
