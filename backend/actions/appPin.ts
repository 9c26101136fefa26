import type { ActionSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { openPage } from '../builders/answer.ts';
import { FORGOTTEN_PIN_PAGE } from '../pages/forgottenPin.ts';
import { loginCodeSms, hasRightCode, refuseCode } from './login.ts';

const textOr = (value: unknown, fallback: string) => (typeof value === 'string' ? value : fallback);

/**
 * The app sets or changes its PIN by itself. The answer says which of the two it does, and which
 * page comes next.
 */
export const setAppPin: ActionSource = {
  answer: ({ params }) => ({
    actionSuccess: true,
    actionResponseContext: {
      type: 'KVUPI__CLIENT_MPIN_ACTION_RESPONSE',
      clientUri: textOr(params.clientUri, '/set-app-pin'),
      postMpinExecutionAction: navigate(textOr(params.next, '/homepage')),
    },
  }),
};

export const sendForgottenPinCode: ActionSource = {
  answer: ({ state }) => {
    state.lastSms = loginCodeSms;
    return openPage(FORGOTTEN_PIN_PAGE);
  },
};

export const acceptForgottenPinCode: ActionSource = {
  answer: ({ params }) =>
    hasRightCode(params)
      ? { actionSuccess: true, actionResponseContext: { type: 'CLIENT_SET_APP_PIN' } }
      : refuseCode(),
};
