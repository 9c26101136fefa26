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
 * The phone's contacts, for who may see them. Those that an earlier screen has loaded are there from
 * the start: the permission counts once it has been checked.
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
    : closedPhoneBook;
}

const closedPhoneBook: PhoneBook = {
  mayRead: false,
  contacts: [],
  findContact: () => undefined,
};
