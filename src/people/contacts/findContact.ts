import { currentState } from '@/platform/storeRef';
import { getContactFinder, type FindContact } from './ContactsSlice';

/** For event handlers and stores; views select `getContactFinder`. */
export const findContact: FindContact = (number) => {
  const state = currentState();
  return state && getContactFinder(state)(number);
};
