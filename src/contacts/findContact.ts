import { currentState } from '@/platform/storeRef';
import { tenDigitsOf } from '@/platform/text/numbers';
import { getContacts, getContactsByTenDigits, type DeviceContact } from './ContactsSlice';

/**
 * The contact of the phone with this number, however the phone book writes it. Of several with one
 * number the one with the same text, else the last.
 */
export function findContact(number: string): DeviceContact | undefined {
  const state = currentState();
  if (!state) {
    return undefined;
  }
  const digits = tenDigitsOf(number);
  return (
    getContacts(state).contacts.get(number) ??
    (digits ? getContactsByTenDigits(state).get(digits) : undefined)
  );
}
