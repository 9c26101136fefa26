import { useSelector } from 'react-redux';
import {
  getContactFinder,
  getContactList,
  type FindContact,
} from '@/people/contacts/ContactsSlice';
import type { ContactDetails } from './ContactDetails';

export interface PhoneBook {
  mayRead: boolean;
  contacts: readonly ContactDetails[];
  findContact: FindContact;
}

/**
 * The phone's contacts, if the app has the permission to read them. Until that is checked, this
 * gives the contacts that an earlier screen has loaded.
 */
export function usePhoneBook(permission: {
  hasPermission: boolean;
  hasCheckedForPermission: boolean;
}): PhoneBook {
  const contacts = useSelector(getContactList);
  const findContact = useSelector(getContactFinder);
  const isUnchecked = !permission.hasCheckedForPermission && contacts.length > 0;
  return permission.hasPermission || isUnchecked
    ? { mayRead: true, contacts, findContact }
    : emptyPhoneBook;
}

const emptyPhoneBook: PhoneBook = {
  mayRead: false,
  contacts: [],
  findContact: () => undefined,
};
