import type { TextBoxFieldValue } from '@/network/wire/form';
import type { AmountWidgetData } from '@/network/wire/widget';
import { textOf } from '@/platform/json';
import {
  CURRENCY,
  formatGivenAmount,
  getNumberFromCommaSeparatedAmount,
  validateAmountInput,
} from '@/platform/text/amounts';
import { matches } from '@/platform/text/matches';
import { validator } from '@/serverPages/forms/fieldErrors';
import { followStart } from '@/serverPages/forms/followStart';
import { useRecordState } from '@/serverPages/forms/useRecordState';

/** The amount and the note, as typed by the user or given by the page. */
export interface AmountEntry {
  /** The amount as it is shown, such as "1,500.5". */
  amount: string;
  /** The amount as a number, or 0 while there is none. */
  rupees: number;
  note: string;
  amountErrors: string[];
  noteErrors: string[];
  isPayable: boolean;
  typeAmount: (text: string) => void;
  typeNote: (text: string) => void;
}

export function useAmountEntry(widgetData: AmountWidgetData): AmountEntry {
  const amountInput = widgetData.amountInput ?? {};
  const noteInput = widgetData.noteInput ?? {};
  const [amount, setAmount] = useEnteredText(amountInput, amountToShow);
  const [note, setNote] = useEnteredText(noteInput, noteToShow);
  const rupees = getNumberFromCommaSeparatedAmount(amount);
  const amountErrors = errorsOfAmount(amount, amountInput);
  const noteErrors = errorsOf(note, noteInput);
  return {
    amount,
    rupees,
    note,
    amountErrors,
    noteErrors,
    isPayable: rupees > 0 && amountErrors.length === 0 && noteErrors.length === 0,
    typeAmount(text) {
      const typed = validateAmountInput(text, 2)?.amount;
      if (typed !== undefined) {
        setAmount(typed);
      }
    },
    typeNote: setNote,
  };
}

/**
 * Checks the amount that would be paid, not the typed text: "12." is paid as 12. An amount that is
 * too long also has an error. If the field refused its last digit, the user would pay a tenth.
 */
export function errorsOfAmount(amount: string, field: TextBoxFieldValue): string[] {
  if (amount === '') {
    return [];
  }
  const rupees = getNumberFromCommaSeparatedAmount(amount);
  const errors = errorsOf(String(rupees), field);
  if (errors.some(Boolean)) {
    return errors;
  }
  if (rupees < 1) {
    // A single 0 may be the beginning of any amount.
    return [rupees > 0 ? `Amount cannot be less than ${CURRENCY}1.00` : ''];
  }
  return amount.length <= longest(field) && matches(String(rupees), field.validationRegex)
    ? errors
    : ['Invalid amount'];
}

const errorsOf = (text: string, { validationRuleList }: TextBoxFieldValue) =>
  validator(text, validationRuleList, undefined, text === '');

/** The text of a field. If a fresh page brings none, the text of the earlier page stays. */
function useEnteredText(field: TextBoxFieldValue, show: FormatGiven) {
  const startOf = (page: TextBoxFieldValue) => show(textOf(page.value), page) ?? '';
  const [{ text }, change] = useRecordState(
    field,
    (first) => ({ text: startOf(first), start: startOf(first) }),
    (_, fresh, held) => {
      const start = startOf(fresh);
      return textOf(fresh.value)
        ? { text: followStart(held.text, held.start, start, fresh.disabled), start }
        : held;
    },
  );
  return [text, (typed: string) => change((held) => ({ ...held, text: typed }))] as const;
}

/** Formats a text from the page for its field. Returns `undefined` if the field can't hold it. */
type FormatGiven = (given: string, field: TextBoxFieldValue) => string | undefined;

/** How many characters an amount may have, with its commas. */
const longest = ({ maxCharacters }: TextBoxFieldValue) => maxCharacters || 13;

export const amountToShow: FormatGiven = (given, field) => {
  const amount = formatGivenAmount(given, field.validationRegex);
  return amount && amount.length <= longest(field) ? amount : undefined;
};

const noteToShow: FormatGiven = (given, { validationRegex }) =>
  matches(given, validationRegex) ? given : undefined;
