/*
 * Builds custom form fields for choosing a threshold and an amount to load, either as text boxes
 * with suggestions or as pills. Both kinds turn plain numbers into the same small buttons and pass
 * through one wrapper that makes them mandatory custom fields. The builders are exported for other
 * forms, and the sample page at the end shows both kinds.
 */
import type {
  AutoLoadAmountField,
  AutoLoadAmountPillField,
  AutoLoadFieldData,
  FormFieldValue,
} from '@/network/wire/form';
import type { ButtonValue } from '@/network/wire/value';
import { formPage, formSlot } from '../../../builders/form.ts';
import { rupees } from '../../../builders/rupees.ts';

/**
 * The title is formatted for reading, while `actualTitle` keeps the bare digits: 1500 gives the
 * string "1500" there, without a currency sign or separators.
 */
const amountButton = (amount: number): ButtonValue => ({
  buttonViewType: 'OUTLINE',
  buttonSize: 'SMALL',
  title: rupees.format(amount),
  actualTitle: String(amount),
});

/**
 * The type parameter lets text boxes and pills share this wrapper, while the threshold and the
 * load amount of one field stay of the same kind.
 */
function editor<Amount>(name: string, customFieldData: AutoLoadFieldData<Amount>): FormFieldValue {
  return { formFieldType: 'CUSTOM', name, mandatory: true, customFieldData };
}

/**
 * The options are spread last, so they add a starting value or a minimum and would also replace
 * the suggestions if they named them.
 */
function amount(
  name: string,
  label: string,
  amounts: readonly number[],
  options: AutoLoadAmountField = {},
): AutoLoadAmountField {
  const suggestions = amounts.map((suggested) => ({ value: amountButton(suggested) }));
  return { name, label, suggestionOptions: { suggestions }, ...options };
}

/**
 * Unlike the text boxes, pills take no starting value or minimum here; the offered numbers are the
 * whole choice.
 */
function pills(
  name: string,
  text: string,
  amounts: readonly number[],
  toolTipText: string,
): AutoLoadAmountPillField {
  // Without `as const`, the view type would widen to a plain string and no longer fit the button
  // type.
  const about = { value: { title: 'Why?', buttonViewType: 'TOOLTIP', toolTipText } as const };
  return {
    name,
    title: { text, actionButtons: [about] },
    options: amounts.map((offered) => ({ actionButton: { value: amountButton(offered) } })),
  };
}

/** The field for the auto-load amounts on the UPI Lite pages. It starts with the given amounts. */
export const autoLoadEditor = (trigger: string, load: string): FormFieldValue =>
  editor('autoLoad', {
    customFieldType: 'UPI_AUTOLOAD_EDIT_AMOUNT',
    autoloadThresholdAmount: amount('trigger', 'When below', [100, 200, 400], { value: trigger }),
    autoloadAmount: amount('load', 'Load', [500, 1000, 1500], { value: load, minAmount: 100 }),
  });

/**
 * The same field with pills in place of text boxes. `triggers` are the balances that the user can
 * choose, below which money is loaded.
 */
export const amountPills = (triggers: readonly number[]): FormFieldValue =>
  editor('autoLoadPills', {
    customFieldType: 'UPI_AUTOLOAD_EDIT_AMOUNT_V2',
    autoloadThresholdAmount: pills(
      'trigger',
      'When below',
      triggers,
      'Money is loaded once your balance is lower.',
    ),
    autoloadAmount: pills(
      'load',
      'Load',
      [500, 1000, 1500, 2000],
      'Your balance can be ₹2,000 at most.',
    ),
  });

/**
 * The two fields need different names because they are sent in one form. Here the text boxes start
 * empty, since no `value` is given.
 */
export const autoLoad = formPage('Auto-load', [
  formSlot('autoLoad', [
    editor('autoLoad', {
      customFieldType: 'UPI_AUTOLOAD_EDIT_AMOUNT',
      autoloadThresholdAmount: amount('trigger', 'When below', [500, 1000, 1500]),
      autoloadAmount: amount('load', 'Load', [50, 500, 1000, 1500], { minAmount: 100 }),
    }),
  ]),
  formSlot('autoLoadPills', [amountPills([200, 500, 1000])]),
]);
