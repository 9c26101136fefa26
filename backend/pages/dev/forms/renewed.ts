/*
 * Builds two versions of one form and answers a user's visits with them in turn, starting with the
 * cached one. Both versions come from the same builders, which pick each differing value by a
 * flag, so the fields keep their names and order. That lets a field of one version be matched with
 * its counterpart in the other. The page is marked as always fetched, so that a visit doesn't end
 * with the stored version.
 */
import type {
  DateFieldValue,
  DateRangeFieldValue,
  DropdownFieldValue,
  FormFieldValue,
  PincodeFieldData,
  SearchBoxFieldData,
} from '@/network/wire/form';
import type { PageSource } from '../../../answers/sources.ts';
import { action } from '../../../builders/action.ts';
import { checkbox, formPage, formSlot, submitButton, textBox } from '../../../builders/form.ts';
import { alwaysFetched } from '../../../builders/page.ts';
import { amountPills, autoLoadEditor } from './autoLoad.ts';
import { alternating } from './changing.ts';

/**
 * The names say which role a version plays. Both are built in the same way on the server, and the
 * turn of the visit decides which one is sent.
 */
type Version = 'cached' | 'fresh';

/**
 * Spread into the options of both currency boxes; `as const` keeps the literal types that the
 * field options need.
 */
const currency = { formFieldType: 'CURRENCY', inputType: 'CURRENCY' } as const;

/** Most kinds of field are here twice: one for the user to leave alone, and one to fill in. */
function fieldsOf(version: Version): FormFieldValue[] {
  const isFresh = version === 'fresh';
  // The options come last, so a field could also replace the shared format. Dates here put the day
  // first: "02/01/2024" is the second of January.
  const date = (name: string, label: string, options: DateFieldValue): DateFieldValue => ({
    formFieldType: 'DATE',
    name,
    label,
    dateFormatter: 'DD_MM_YYYY',
    ...options,
  });
  // The name is also the label. Options passed by a field replace the three defaults as a whole,
  // they aren't merged with them.
  const choice = (name: string, options: DropdownFieldValue): DropdownFieldValue => ({
    formFieldType: 'DROPDOWN',
    name,
    label: name,
    inputType: 'RADIO',
    options: ['One', 'Two', 'Three'].map((title) => ({ id: title.toLowerCase(), title })),
    ...options,
  });
  // Only the start moves, from 1 January to 1 February. It stays before the unchanged end of 1
  // March, so the range is valid in both versions.
  const period: DateRangeFieldValue = {
    formFieldType: 'DATE_RANGE',
    name: 'period',
    startDate: {
      name: 'from',
      label: 'From',
      dateFormatter: 'DD_MM_YYYY',
      defaultValue: isFresh ? '01/02/2024' : '01/01/2024',
    },
    endDate: { name: 'to', label: 'To', defaultValue: '01/03/2024' },
  };
  // What a fresh version leaves of the three options: the second is disabled and the third is
  // gone. A choice of "two" or "three" made before the change therefore can't simply be kept.
  const optionsLeft = [
    { id: 'one', title: 'One' },
    { id: 'two', title: 'Two', disabled: true },
  ];
  // Changes cover more than values: "Branch" turns from an empty, editable box into a disabled one
  // with a value, and the limit of "Amount" falls from 5000 to 1000, so an entry of 3000 fits the
  // first version but not the second. "Send me news" is the same in both. Spreading `false` adds
  // nothing, so the cached version keeps the default options.
  return [
    textBox('due', 'Amount due', { disabled: true, value: isFresh ? '1200' : '500' }),
    textBox('note', 'Note', { value: isFresh ? 'Food' : 'Rent' }),
    textBox('reason', 'Reason', { value: isFresh ? 'Gift' : 'Loan' }),
    textBox('branch', 'Branch', isFresh ? { disabled: true, value: 'Pune' } : {}),
    textBox('amount', 'Amount', { ...currency, maxAmount: isFresh ? 1000 : 5000 }),
    textBox('fee', 'Fee', { ...currency, value: isFresh ? '2,500' : '1,500' }),
    textBox('card', 'Card', {
      inputType: 'MASKED_NUMBER',
      specialCharIndices: [4],
      value: isFresh ? '33334444' : '11112222',
    }),
    date('since', 'Since', { defaultValue: isFresh ? '02/01/2024' : '01/01/2024' }),
    date('travel', 'Travel day', {
      defaultValue: isFresh ? '02/01/2024' : '01/01/2024',
      maxValue: isFresh ? '31/12/2024' : undefined,
    }),
    period,
    choice('Untouched', { selectedOption: { id: isFresh ? 'two' : 'one' } }),
    choice('Chosen', { selectedOption: { id: isFresh ? 'two' : 'one' } }),
    choice('Disabled', isFresh ? { options: optionsLeft } : {}),
    choice('Several', { inputType: 'CHECKBOX', ...(isFresh && { options: optionsLeft }) }),
    choice('List', { displayType: 'DROPDOWN', ...(isFresh && { options: optionsLeft }) }),
    checkbox('news', 'Send me news'),
    checkbox('fees', isFresh ? 'I accept fees of ₹50' : 'I accept fees of ₹5'),
  ];
}

/**
 * Custom fields are kept in a slot of their own, outside the one that holds the submit button.
 * Their nested boxes change values as well, and the pincode changes together with its city and
 * state so that the three agree.
 */
function appFieldsOf(version: Version): FormFieldValue[] {
  const isFresh = version === 'fresh';
  const address: PincodeFieldData = {
    customFieldType: 'PINCODE',
    pincode: {
      value: textBox('pincode', 'Pincode', {
        inputType: 'NUMBER_PAD',
        maxCharacters: 6,
        value: isFresh ? '400001' : '110001',
      }),
      action: action('DEV__PINCODE'),
    },
    city: textBox('city', 'City', { disabled: true, value: isFresh ? 'Mumbai' : 'New Delhi' }),
    state: textBox('state', 'State', { disabled: true, value: isFresh ? 'Maharashtra' : 'Delhi' }),
  };
  const bank: SearchBoxFieldData = {
    customFieldType: 'SEARCH_BOX',
    searchBox: textBox('bank', 'Bank', { value: isFresh ? 'HDFC Bank' : 'Canara Bank' }),
    minCharsToSearch: 3,
    searchBoxAction: action('DEV__BANKS'),
  };
  // The pills lose the offer of 1000 in the fresh version, while the text boxes keep their
  // suggestions and get new starting values.
  return [
    { formFieldType: 'CUSTOM', name: 'address', customFieldData: address },
    { formFieldType: 'CUSTOM', name: 'bank', customFieldData: bank },
    autoLoadEditor(isFresh ? '200' : '100', isFresh ? '1000' : '500'),
    amountPills(isFresh ? [200, 500] : [200, 500, 1000]),
  ];
}

/**
 * The name stays `terms` while the wording changes, so a tick given to the old text meets a new
 * text under the same name.
 */
const agreement = (version: Version) =>
  checkbox('terms', version === 'fresh' ? 'I agree to the new terms' : 'I agree to the terms', {
    mandatory: true,
  });

/**
 * Each version is built once, when the module loads. Only the counter of visits is kept per user.
 */
const versionOf = (version: Version): PageSource =>
  formPage(
    'Renewed form',
    [
      formSlot('renewed', fieldsOf(version), {
        submitButton: submitButton({
          consent: {
            consentType: 'MULTI_CHECKBOX',
            checkboxFields: [{ value: agreement(version) }],
          },
        }),
      }),
      formSlot('renewedApp', appFieldsOf(version)),
    ],
    alwaysFetched,
  );

/**
 * A form that is shown from the cache first and then replaced by a fresh one. The two differ in
 * everything that a server may change in a form.
 */
export const renewed = alternating(versionOf('cached'), versionOf('fresh'));
