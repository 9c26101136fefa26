import { click } from '../builders/tracking.ts';
import { loginPage } from '../pages/login.ts';
import type { ActionSource } from './ActionSource.ts';

export const login: ActionSource = {
  open: true,
  answer: ({ params, users, signIn }) => {
    const user = users.find(({ mobileNumber }) => mobileNumber === params.mobileNumber);
    if (!user) {
      return { actionSuccess: false, errorMessage: 'This number has no account' };
    }
    signIn(user);
    const retUrl = typeof params.ret === 'string' ? params.ret : '/homepage';
    const tracking = click(loginPage, 'LoginSuccess', 'BUTTON_LIST_WIDGET');
    return { actionSuccess: true, actionResponseContext: { type: 'LOGIN_V2', retUrl, tracking } };
  },
};
