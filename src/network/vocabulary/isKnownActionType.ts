import { ActionType } from './ActionType';
import { ActionTypes } from './ActionTypes';

/** Whether this names an action type; a web page can hand no other actions to the app. */
export function isKnownActionType(name: unknown): boolean {
  if (typeof name !== 'string') return false;
  return Object.hasOwn(ActionType, name) || Object.hasOwn(ActionTypes, name);
}
