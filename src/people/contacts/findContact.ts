import { currentState } from '@/platform/storeRef';
import { getContactFinder, type FindContact } from './ContactsSlice';

/** For event handlers and stores. Views call `useSelector(getContactFinder)` instead. */
export const findContact: FindContact = (number) => {
  const state = currentState();
  return state && getContactFinder(state)(number);
};
