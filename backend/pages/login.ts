import { action } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { slot } from '../builders/slot.ts';
import { click } from '../builders/tracking.ts';
import { widget } from '../builders/widget.ts';
import { createUsers, type User } from '../session/users.ts';
import type { PageSource } from './PageSource.ts';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';

export const loginPage = { pn: 'Login', pgid: 'login' };

/** Signs one of the known users in with a single tap. */
export const login: PageSource = {
  open: true,
  answer: ({ query }) =>
    page(loginPage, [
      slot(
        'title',
        widget('PAGE_TITLE', {
          pageTitle: { value: { type: 'HeaderValue', titleValue: { text: 'Welcome to Kavora' } } },
        }),
      ),
      slot(
        'users',
        widget('BUTTON_LIST_WIDGET', {
          buttonList: createUsers().map((user) => signInButton(user, query.get('ret'))),
        }),
      ),
    ]),
};

function signInButton(user: User, ret: string | null): RenderableComponent<ButtonValue> {
  return {
    value: { buttonViewType: 'SOLID', title: `Continue as ${user.mobileNumber}` },
    action: action('KVLOGIN__LOGIN', {
      tracking: click(loginPage, 'LoginContinue', 'BUTTON_LIST_WIDGET'),
      params: { mobileNumber: user.mobileNumber, ret },
    }),
  };
}
