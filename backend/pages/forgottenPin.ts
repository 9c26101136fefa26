import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { formSlot, submitButton } from '../builders/form.ts';
import { page } from '../builders/page.ts';
import { button, titleSlot } from '../builders/widgets.ts';
import { codeField, codeSentTo } from './login.ts';

export const FORGOTTEN_PIN_PAGE = '/login/forgot_app_pin';

/** Asks for the code from the SMS. With the right code, the user may choose a new app PIN. */
export const forgottenPin: PageSource = {
  answer: ({ user }) =>
    page({ pn: 'ForgotAppPin', pgid: 'forgot_app_pin' }, [
      titleSlot('Enter the code', codeSentTo(user.mobileNumber)),
      formSlot('code', [codeField(action('DEV__RESEND_LOGIN_CODE'))], {
        submitButton: submitButton({
          button: button('Verify', action('KVLOGIN__FORGOT_APP_PIN')),
        }),
      }),
    ]),
};
