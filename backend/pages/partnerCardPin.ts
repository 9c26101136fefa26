import type { ActionFieldValue, DateFieldValue } from '@/network/wire/form';
import { action } from '../builders/action.ts';
import { formPage, formSlot, textBox } from '../builders/form.ts';
import { richText } from '../builders/widgets.ts';

export const PARTNER_CARD_PIN_PAGE = '/dev/services/pin';

const readCard = action('CLIENT_INVOKE_UPSWING_SDK_FOR_SET_UPI_PIN', {
  params: {
    deeplink: 'cards://details',
    callbackAction: action('CLIENT_COPY_AND_CLEAR_CLIPBOARD', {
      params: { cardNumber: '', cardExpiry: '' },
    }),
  },
});

const details: ActionFieldValue = {
  formFieldType: 'ACTION',
  name: 'details',
  title: richText('Use the card’s details', { style: { color: '#4D43FE' } }),
  description: { text: 'From the partner' },
  next: { action: readCard },
};

const expiry: DateFieldValue = {
  formFieldType: 'DATE',
  name: 'cardExpiry',
  label: 'Valid until',
  dateFormatter: 'MM_YY',
};

/** Asks for the number and expiry date of the partner's card. The partner can fill them in. */
export const partnerCardPin = formPage('PIN for the partner card', [
  formSlot('partnerCard', [
    details,
    textBox('cardNumber', 'Card number', { inputType: 'MASKED_NUMBER', maxCharacters: 16 }),
    expiry,
  ]),
]);
