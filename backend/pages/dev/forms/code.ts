import type { OtpFieldData } from '@/network/wire/form';
import { action } from '../../../builders/action.ts';
import { formPage, formSlot, submitButton } from '../../../builders/form.ts';

const customFieldData: OtpFieldData = {
  customFieldType: 'OTP_FIELD',
  length: 4,
  resendText: { value: { title: 'Resend' }, action: action('DEV__SEND_CODE') },
};

/** Only 1234 is right. */
export const code = formPage('Code by SMS', [
  formSlot(
    'code',
    [{ formFieldType: 'CUSTOM', name: 'otp', mandatory: true, customFieldData }],
    // Once the form has sent itself, only the button can send it again.
    { submitButton: submitButton({ hidden: true, autoSubmit: true }) },
  ),
]);
