import type { Action } from '@/network/wire/action';
import type { FormFieldValue, OtpFieldData } from '@/network/wire/form';
import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { formSlot, submitButton, textBox } from '../builders/form.ts';
import { click, page } from '../builders/page.ts';
import { button, buttonSlot, textSlot, titleSlot } from '../builders/widgets.ts';
import { profiles } from '../session/users.ts';

export const loginPage = { pn: 'Login', pgid: 'login' };

/** Sample users log in with a single tap, and everybody else with a code. */
export const login: PageSource = {
  open: true,
  answer: ({ query }) =>
    page(loginPage, [
      titleSlot('Welcome to Kavora', 'Log in or sign up with your number'),
      formSlot(
        'number',
        [textBox('mobileNumber', 'Mobile number', { inputType: 'PHONE_PAD', mandatory: true })],
        { submitButton: submitButton({ button: button('Get code', action(SEND_CODE)) }) },
      ),
      textSlot('known', 'Or try the app with a sample account'),
      ...profiles.map(({ mobileNumber }) =>
        buttonSlot(mobileNumber, [
          button(
            `Continue as ${mobileNumber}`,
            action('KVLOGIN__LOGIN', {
              tracking: click(loginPage, 'LoginContinue', 'BUTTON_LIST_WIDGET'),
              params: { mobileNumber, ret: query.get('ret') },
            }),
            { buttonViewType: 'OUTLINE' },
          ),
        ]),
      ),
    ]),
};

const SEND_CODE = 'DEV__SEND_LOGIN_CODE';

export const LOGIN_CODE_PAGE = '/login/otp';
export const LOGIN_CODE = '1357';

/** The field for the code. The action `resend` sends the code again. */
export function codeField(resend: Action): FormFieldValue {
  const customFieldData: OtpFieldData = {
    customFieldType: 'OTP_FIELD',
    length: LOGIN_CODE.length,
    resendText: { value: { title: 'Resend' }, action: resend },
  };
  return { formFieldType: 'CUSTOM', name: 'otp', mandatory: true, customFieldData };
}

export const codeSentTo = (mobileNumber: unknown) =>
  `Sent by SMS to ${String(mobileNumber)}. In this demo it is always ${LOGIN_CODE}.`;

export const loginCode: PageSource = {
  open: true,
  answer: ({ requestContext: { mobileNumber } }) =>
    page({ pn: 'LoginCode', pgid: 'login_code' }, [
      titleSlot('Enter the code', codeSentTo(mobileNumber)),
      formSlot('code', [codeField(action('DEV__RESEND_LOGIN_CODE'))], {
        submitButton: submitButton({
          button: button('Continue', action('KVLOGIN__LOGIN', { params: { mobileNumber } })),
        }),
      }),
    ]),
};
