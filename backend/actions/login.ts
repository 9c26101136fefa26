import type { ActionResponse } from '@/network/wire/answer';
import type { ActionSource } from '../answers/sources.ts';
import type { BackendState } from '../BackendState.ts';
import { navigate } from '../builders/action.ts';
import { click } from '../builders/page.ts';
import { LOGIN_CODE, LOGIN_CODE_PAGE, loginPage } from '../pages/login.ts';
import { readMobileNumber } from '../session/phoneNumbers.ts';
import { createNewUser, type User } from '../session/users.ts';

export const sendLoginCode: ActionSource = {
  open: true,
  answer: ({ state, params }) => {
    const mobileNumber = readMobileNumber(formOf(params).mobileNumber);
    if (!mobileNumber) {
      return refusal({ mobileNumber: 'Enter an Indian mobile number' });
    }
    sendCode(state);
    return {
      actionSuccess: true,
      actionResponseContext: {
        type: 'DEFAULT_ACTION_RESPONSE',
        action: navigate(LOGIN_CODE_PAGE, { params: { requestContext: { mobileNumber } } }),
      },
    };
  },
};

export const resendLoginCode: ActionSource = {
  open: true,
  answer: ({ state }) => {
    sendCode(state);
    return {
      actionSuccess: true,
      actionResponseContext: {
        type: 'TOAST_MESSAGE',
        toastMessage: 'We have sent the code again',
        toastType: 'SUCCESS',
      },
    };
  },
};

function sendCode(state: BackendState): void {
  state.lastSms = { senderId: 'VM-KAVORA', text: `${LOGIN_CODE} is your code for Kavora` };
}

/** By a form with a code, or one of the known users at once. */
export const login: ActionSource = {
  open: true,
  answer: ({ params, state, signIn }) => {
    if (params.formData) {
      return loginByCode(params, state, signIn);
    }
    const user = state.users.find(({ mobileNumber }) => mobileNumber === params.mobileNumber);
    if (!user) {
      return { actionSuccess: false, errorMessage: 'This number has no account' };
    }
    signIn(user);
    return landing(typeof params.ret === 'string' ? params.ret : '/homepage');
  },
};

function loginByCode(
  params: Record<string, unknown>,
  state: BackendState,
  signIn: (user: User) => void,
): ActionResponse {
  const mobileNumber = readMobileNumber(params.mobileNumber);
  if (!mobileNumber) {
    return refusal({ otp: 'Go back and enter your number' });
  }
  if (formOf(params).otp?.otp !== LOGIN_CODE) {
    return refusal({ otp: 'Incorrect OTP' });
  }
  const user = findOrAdd(state.users, mobileNumber);
  // A phone that never signed out and comes anew was erased, or is another one: it isn't bound.
  if (state.signIns.some((one) => one.user === user)) {
    user.isUPISessionActive = false;
  }
  signIn(user);
  return landing(user.isUPISessionActive ? '/homepage' : '/upi/onboard/start');
}

function findOrAdd(users: User[], mobileNumber: string): User {
  const known = users.find((user) => user.mobileNumber === mobileNumber);
  if (known) {
    return known;
  }
  const added = createNewUser(mobileNumber);
  users.push(added);
  return added;
}

interface LoginForm {
  mobileNumber?: unknown;
  otp?: { otp?: unknown };
}

const formOf = ({ formData }: Record<string, unknown>) => (formData ?? {}) as LoginForm;

/** The messages stand at the fields. */
function refusal(errorMap: Record<string, string>): ActionResponse {
  return { actionSuccess: false, actionResponseContext: { type: 'LOGIN_VERIFY_V2', errorMap } };
}

function landing(retUrl: string): ActionResponse {
  const tracking = click(loginPage, 'LoginSuccess', 'BUTTON_LIST_WIDGET');
  return { actionSuccess: true, actionResponseContext: { type: 'LOGIN_V2', retUrl, tracking } };
}

export const logout: ActionSource = {
  answer: ({ signOut }) => {
    signOut();
    return {
      actionSuccess: true,
      actionResponseContext: { type: 'KVLOGIN__LOGOUT_ACTION_RESPONSE' },
    };
  },
};
