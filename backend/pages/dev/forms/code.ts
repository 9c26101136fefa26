import type { OtpFieldData } from '@/network/wire/form';
import { action } from '../../../builders/action.ts';
import { formPage, formSlot, submitButton } from '../../../builders/form.ts';

const customFieldData: OtpFieldData = {
  customFieldType: 'OTP_FIELD',
  length: 4,
  resendText: { value: { title: 'Resend' }, action: action('DEV__SEND_CODE') },
};

/** A form that asks for a code. The server accepts only 1234. */
export const code = formPage('Code by SMS', [
  formSlot(
    'code',
    [{ formFieldType: 'CUSTOM', name: 'otp', mandatory: true, customFieldData }],
    // The form sends itself only once. After that, the app shows the hidden button.
    { submitButton: submitButton({ hidden: true, autoSubmit: true }) },
  ),
]);
