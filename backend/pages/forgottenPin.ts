import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { button, buttonSlot, titleSlot } from '../builders/widgets.ts';

export const FORGOTTEN_PIN_PAGE = '/login/forgot_app_pin';

/** In place of a form for the code that an SMS brings. */
export const forgottenPin: PageSource = {
  answer: ({ user }) =>
    page({ pn: 'ForgotAppPin', pgid: 'forgot_app_pin' }, [
      titleSlot('Is it you?', `We have sent a code to ${user.mobileNumber}`),
      buttonSlot('verify', [button('Verify', action('KVLOGIN__FORGOT_APP_PIN'))]),
    ]),
};
