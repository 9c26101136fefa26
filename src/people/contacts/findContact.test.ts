import { store } from '@/app/store';
import { userSignedOut } from '@/session/session';
import { updateContacts } from './ContactsSlice';
import { findContact } from './findContact';

const contact = (name: string, number: string) => ({ id: name, name, number });

test('a contact is found by their number in any form', () => {
  store.dispatch(
    updateContacts([
      contact('Former Ravi', '+91 98765 00001'),
      contact('Ravi', '+91 98765 00001'),
      contact('Meera', '9876500002'),
      contact('Meera Iyer', '098765-00002'),
      contact('Jane', '+44 7911 123456'),
      contact('Bank', '1800 11 2211'),
    ]),
  );
  const names = {
    '9876500001': 'Ravi',
    '09876500001': 'Ravi',
    '9876500002': 'Meera',
    '+919876500002': 'Meera Iyer',
    '+44 7911 123456': 'Jane',
    '7911123456': undefined,
    '1800 11 2211': 'Bank',
    '1800112211': undefined,
    '': undefined,
  };
  const found = Object.keys(names).map((number) => [number, findContact(number)?.name]);
  expect(Object.fromEntries(found)).toEqual(names);

  store.dispatch(userSignedOut());
  expect(findContact('9876500001')).toBeUndefined();
});
