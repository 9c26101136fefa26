import type { DeviceContact } from '@/contacts/ContactsSlice';
import type { SearchResultCard } from '@/network/wire/search';
import { getContactDetailsFromPrimitiveCard, getContactName } from './contactsFromCards';

const card = (title?: string, description?: string): SearchResultCard => ({
  title: { value: { text: title } },
  description: { value: { text: description } },
});
const namesOf = (people: { name?: string | null; number?: string }[]) =>
  people.map(({ name, number }) => [name, number]);

test('cards name people, those of a recharge in their title alone', () => {
  const cards = [card('Asha Rao • 9000000001', 'Airtel'), card('9876500001', 'Jio'), {}];
  expect(namesOf(getContactDetailsFromPrimitiveCard(cards, 'SERVER'))).toEqual([
    ['Asha Rao • 9000000001', 'Airtel'],
    ['9876500001', 'Jio'],
    [undefined, ''],
  ]);
  expect(namesOf(getContactDetailsFromPrimitiveCard(cards, 'PRE_FETCHED', true))).toEqual([
    ['Asha Rao ', ' 9000000001'],
    [null, '9876500001'],
    [null, ''],
  ]);
  expect(getContactDetailsFromPrimitiveCard(cards, 'PRE_FETCHED', true, false)).toHaveLength(1);
});

test('the phone book names people and gives a photo to those who have none', () => {
  const ravi: DeviceContact = { id: '1', number: '+91 98765 00001', name: 'Ravi', photoUri: 'AAA' };
  const withIcon = { ...card('R Menon', '9876500001'), icon: { source: 'https://a/r.png' } };
  const read = getContactDetailsFromPrimitiveCard(
    [card('R Menon', '9876500001'), withIcon, card('Self pay', 'To your own account')],
    'PRE_FETCHED',
  );
  const named = getContactName(read, (number) => (number === '9876500001' ? ravi : undefined));
  expect(named).toMatchObject([
    { name: 'Ravi', number: '9876500001', photoUri: 'AAA', isPhotoOfCard: false },
    { name: 'Ravi', photoUri: 'https://a/r.png', isPhotoOfCard: true },
    { name: 'Self pay' },
  ]);
});
