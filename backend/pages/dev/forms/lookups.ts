/*
 * Describes a form with two custom fields that rely on server actions: an address looked up by
 * pincode, and a bank search.
 */
import type { PincodeFieldData, SearchBoxFieldData } from '@/network/wire/form';
import { action } from '../../../builders/action.ts';
import { formPage, formSlot, textBox } from '../../../builders/form.ts';

/**
 * City and state are disabled, so the user can't type into them; the pincode is the part to fill
 * in.
 */
const address: PincodeFieldData = {
  customFieldType: 'PINCODE',
  pincode: {
    value: textBox('pincode', 'Pincode', { inputType: 'NUMBER_PAD', maxCharacters: 6 }),
    action: action('DEV__PINCODE'),
  },
  city: textBox('city', 'City', { disabled: true }),
  state: textBox('state', 'State', { disabled: true }),
};

const bank: SearchBoxFieldData = {
  customFieldType: 'SEARCH_BOX',
  searchBox: textBox('bank', 'Bank'),
  minCharsToSearch: 3,
  searchBoxAction: action('DEV__BANKS'),
  searchOptionViewType: 'RICH',
};

/**
 * Being mandatory is set on the outer fields, not on the boxes inside them.
 */
export const lookups = formPage('App fields', [
  formSlot('lookups', [
    { formFieldType: 'CUSTOM', name: 'address', mandatory: true, customFieldData: address },
    { formFieldType: 'CUSTOM', name: 'bank', mandatory: true, customFieldData: bank },
  ]),
]);
