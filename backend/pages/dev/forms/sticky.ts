import { checkbox, formPage, formSlot, submitButton, textBox } from '../../../builders/form.ts';
import { terms } from './consents.ts';

const name = textBox('name', 'Name', { mandatory: true, value: 'Meera Iyer' });
const agreement = checkbox('terms', 'I agree', { mandatory: true, multipleActionText: [terms] });

/** A form whose submit area stays in sight. The form sends itself once the name was changed. */
export const sticky = formPage('Sticky', [
  formSlot('sticky', [name], {
    submitButton: submitButton({
      sticky: true,
      autoSubmit: true,
      containerStyle: { backgroundColor: '#FFFFFF', paddingLeft: 20, paddingRight: 20 },
      consent: { consentType: 'MULTI_CHECKBOX', checkboxFields: [{ value: agreement }] },
    }),
  }),
]);
