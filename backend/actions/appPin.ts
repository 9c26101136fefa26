import type { ActionSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { openPage } from '../builders/answer.ts';
import { FORGOTTEN_PIN_PAGE } from '../pages/forgottenPin.ts';
import { codeSms, hasCode, wrongCode } from './login.ts';

const textOr = (value: unknown, fallback: string) => (typeof value === 'string' ? value : fallback);

/** The app sets or changes its PIN by itself; the answer says which, and what comes after. */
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
    state.lastSms = codeSms;
    return openPage(FORGOTTEN_PIN_PAGE);
  },
};

export const acceptForgottenPinCode: ActionSource = {
  answer: ({ params }) =>
    hasCode(params)
      ? { actionSuccess: true, actionResponseContext: { type: 'CLIENT_SET_APP_PIN' } }
      : wrongCode(),
};
