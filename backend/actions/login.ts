import type { ActionSource } from '../answers/sources.ts';
import { click } from '../builders/page.ts';
import { loginPage } from '../pages/login.ts';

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

export const logout: ActionSource = {
  answer: ({ signOut }) => {
    signOut();
    return {
      actionSuccess: true,
      actionResponseContext: { type: 'KVLOGIN__LOGOUT_ACTION_RESPONSE' },
    };
  },
};
