import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { page, click } from '../builders/page.ts';
import { button, buttonSlot, titleSlot } from '../builders/widgets.ts';
import { profiles } from '../session/users.ts';

export const loginPage = { pn: 'Login', pgid: 'login' };

/** Signs one of the known users in with a single tap. */
export const login: PageSource = {
  open: true,
  answer: ({ query }) =>
    page(loginPage, [
      titleSlot('Welcome to Kavora'),
      ...profiles.map(({ mobileNumber }) =>
        buttonSlot(mobileNumber, [
          button(
            `Continue as ${mobileNumber}`,
            action('KVLOGIN__LOGIN', {
              tracking: click(loginPage, 'LoginContinue', 'BUTTON_LIST_WIDGET'),
              params: { mobileNumber, ret: query.get('ret') },
            }),
          ),
        ]),
      ),
    ]),
};
