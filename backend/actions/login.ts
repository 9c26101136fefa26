import type { ActionResponse } from '@/network/wire/answer';
import type { ActionCall, ActionSource } from '../answers/sources.ts';
import { openPage, refuseFields, showMessage } from '../builders/answer.ts';
import { click } from '../builders/page.ts';
import { LOGIN_CODE, LOGIN_CODE_PAGE, loginPage } from '../pages/login.ts';
import { createNewUser, readMobileNumber } from '../session/users.ts';

export const loginCodeSms = {
  senderId: 'VM-KAVORA',
  text: `${LOGIN_CODE} is your code for Kavora`,
};

export const sendLoginCode: ActionSource = {
  open: true,
  answer: ({ state, params }) => {
    const mobileNumber = readMobileNumber(formOf(params).mobileNumber);
    if (!mobileNumber) {
      return refuseFields({ mobileNumber: 'Enter an Indian mobile number' });
    }
    state.lastSms = loginCodeSms;
    return openPage(LOGIN_CODE_PAGE, { requestContext: { mobileNumber } });
  },
};

export const resendLoginCode: ActionSource = {
  open: true,
  answer: ({ state }) => {
    state.lastSms = loginCodeSms;
    return showMessage('We have sent the code again');
  },
};

/** Signs in by a form with a code, or one of the known users without a code. */
export const login: ActionSource = {
  open: true,
  answer: (call) => (call.params.formData ? loginByCode(call) : loginAtOnce(call)),
};

function loginAtOnce({ params, state, signIn }: ActionCall): ActionResponse {
  const user = state.users.find(({ mobileNumber }) => mobileNumber === params.mobileNumber);
  if (!user) {
    return { actionSuccess: false, errorMessage: 'This number has no account' };
  }
  signIn(user);
  return landing(typeof params.ret === 'string' ? params.ret : '/homepage');
}

function loginByCode({ params, state, signIn }: ActionCall): ActionResponse {
  const mobileNumber = readMobileNumber(params.mobileNumber);
  if (!mobileNumber) {
    return refuseFields({ otp: 'Go back and enter your number' });
  }
  if (!hasRightCode(params)) {
    return refuseCode();
  }
  let user = state.users.find((known) => known.mobileNumber === mobileNumber);
  if (!user) {
    user = createNewUser(state.bank, mobileNumber);
    state.users.push(user);
  }
  // The user is still signed in from before, so this is another phone, or the app's data was
  // erased. In both cases, this phone isn't bound to a SIM card yet.
  if (state.signIns.some((one) => one.user === user)) {
    user.isUPISessionActive = false;
  }
  signIn(user);
  return landing(user.isUPISessionActive ? '/homepage' : '/upi/onboard/start');
}

interface LoginForm {
  mobileNumber?: unknown;
  otp?: { otp?: unknown };
}

export const hasRightCode = (params: ActionCall['params']) =>
  formOf(params).otp?.otp === LOGIN_CODE;

export const refuseCode = () => refuseFields({ otp: 'Incorrect OTP' });

const formOf = ({ formData }: ActionCall['params']) => (formData ?? {}) as LoginForm;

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
