import type { Action, ActionParams } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import { navigate } from './action.ts';

/** An answer that makes the app run this action next. */
export function runAction(action: Action): ActionResponse {
  return {
    actionSuccess: true,
    actionResponseContext: { type: 'DEFAULT_ACTION_RESPONSE', action },
  };
}

export const openPage = (url: string, params: ActionParams = {}): ActionResponse =>
  runAction(navigate(url, { params }));

export function showMessage(toastMessage: string, actionSuccess = true): ActionResponse {
  const toastType = actionSuccess ? 'SUCCESS' : 'ERROR';
  return {
    actionSuccess,
    actionResponseContext: { type: 'TOAST_MESSAGE', toastMessage, toastType },
  };
}

/** Refuses a form. `errorMap` holds a message for each wrong field, by the field's name. */
export function refuseFields(errorMap: Record<string, string>): ActionResponse {
  return { actionSuccess: false, actionResponseContext: { type: 'LOGIN_VERIFY_V2', errorMap } };
}
