import type { TextBoxFieldValue } from '@/network/wire/form';
import { formPage, formSlot, submitButton } from '../../../builders/form.ts';
import { terms } from './consents.ts';

const fields: TextBoxFieldValue[] = [
  { formFieldType: 'TEXT_BOX', name: 'name', label: 'Name', mandatory: true, value: 'Meera Iyer' },
];

/** Its submit area stays in sight, and sends the form once the name was changed. */
export const sticky = formPage('Sticky', [
  formSlot('sticky', fields, {
    submitButton: submitButton({
      sticky: true,
      autoSubmit: true,
      containerStyle: { backgroundColor: '#FFFFFF', paddingLeft: 20, paddingRight: 20 },
      consent: {
        consentType: 'MULTI_CHECKBOX',
        checkboxFields: [
          {
            value: {
              formFieldType: 'CHECKBOX',
              name: 'terms',
              mandatory: true,
              actionText: { value: { text: 'I agree' } },
              multipleActionText: [terms],
            },
          },
        ],
      },
    }),
  }),
]);
