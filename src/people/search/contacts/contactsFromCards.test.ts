/*
 * Checks how cards become people, how the phone book renames them, and how the last payment with
 * each is found. The first two are tried with plain data and small lookup functions. The payment
 * test registers its own upcall for the ledger and writes addresses through the real store, so
 * that both the memory cache and the table take part.
 */
import type { SearchResultCard } from '@/network/wire/search';
import type { DeviceContact } from '@/people/contacts/ContactsSlice';
import { MobileToVpaCacheMap, MobileToVpaDataStore } from '@/people/payees/MobileToVpaDataStore';
import { upcalls } from '@/platform/upcalls/upcalls';
import {
  getContactDetailsFromPrimitiveCard,
  getContactDetailsFromPrimitiveCardWithLastTxn,
  getContactName,
} from './contactsFromCards';

/**
 * A text that is left out stays undefined inside the usual wrapping objects, unlike the bare `{}`
 * in the first test, which has no title at all.
 */
const card = (title?: string, description?: string): SearchResultCard => ({
  title: { value: { text: title } },
  description: { value: { text: description } },
});
const namesOf = (people: { name?: string | null; number?: string }[]) =>
  people.map(({ name, number }) => [name, number]);

test('people are read from cards, and a recharge card names them in its title', () => {
  // The empty card has neither name nor number and is dropped, so three cards give two people.
  const cards = [card('Asha Rao • 9000000001', 'Airtel'), card('9876500001', 'Jio'), {}];
  expect(namesOf(getContactDetailsFromPrimitiveCard(cards, 'SERVER'))).toEqual([
    ['Asha Rao • 9000000001', 'Airtel'],
    ['9876500001', 'Jio'],
  ]);
  // As recharge cards, the title is split at the bullet with its spaces kept. A title without a
  // bullet is taken as the number, with null as the name.
  expect(namesOf(getContactDetailsFromPrimitiveCard(cards, 'PRE_FETCHED', true))).toEqual([
    ['Asha Rao ', ' 9000000001'],
    [null, '9876500001'],
  ]);
  // The last argument withholds the permission, which leaves only the first card.
  expect(getContactDetailsFromPrimitiveCard(cards, 'PRE_FETCHED', true, false)).toHaveLength(1);
});

test('people get their name from the phone book, and also their photo if the card has none', () => {
  const ravi: DeviceContact = { id: '1', number: '+91 98765 00001', name: 'Ravi', photoUri: 'AAA' };
  const withIcon = { ...card('R Menon', '9876500001'), icon: { source: 'https://a/r.png' } };
  const read = getContactDetailsFromPrimitiveCard(
    [card('R Menon', '9876500001'), withIcon, card('Self pay', 'To your own account')],
    'PRE_FETCHED',
  );
  // Compares the exact text, so the test shows which form of the number is looked up.
  const named = getContactName(read, (number) => (number === '9876500001' ? ravi : undefined));
  // The first card has no icon and takes the photo AAA from the phone, but `isPhotoOfCard` stays
  // false. The second keeps its own icon and only its name changes. "Self pay" matches nobody and
  // is left as it was.
  expect(named).toMatchObject([
    { name: 'Ravi', number: '9876500001', photoUri: 'AAA', isPhotoOfCard: false },
    { name: 'Ravi', photoUri: 'https://a/r.png', isPhotoOfCard: true },
    { name: 'Self pay' },
  ]);

  // After the split the number is " 1800 11 2211". The outer space must go and the inner ones must
  // stay, or the exact comparison fails.
  const bank: DeviceContact = { id: '2', number: '1800 11 2211', name: 'My bank' };
  const recharged = getContactDetailsFromPrimitiveCard(
    [card('Bank • 1800 11 2211')],
    'PRE_FETCHED',
    true,
  );
  expect(
    getContactName(recharged, (number) => (number === bank.number ? bank : undefined)),
  ).toMatchObject([{ name: 'My bank' }]);
});

test('the last payment with a person is found by the UPI address of their number', async () => {
  const asked: string[] = [];
  // The first payment carries the first argument as its `id`, so the result reveals which address
  // was asked for and that the first payment is the one used.
  upcalls.register('getTransactionByVpaORMobileNumber', async (...payee) => {
    asked.push(payee.join(' '));
    return [
      { id: payee[0], epochTimestamp: 2 },
      { id: 'older', epochTimestamp: 1 },
    ];
  });
  const known = {
    type: 'KVUPI__PHONE_TO_VPA',
    dataSyncStatus: true,
    hasDataChanged: true,
  } as const;
  const learn = (mobile: string, vpa: string) =>
    MobileToVpaDataStore.writeVpaForMobile({ ...known, digest: 'd', mobile, vpa });
  // Clearing the cache after this write leaves Ravi's address only in the table, while Meera's,
  // written later, can come from memory. Swapping these lines would leave one of the two paths
  // untested.
  await learn('9876500001', 'ravi@kavora');
  MobileToVpaCacheMap.clearCacheMap();
  await learn('9876500002', 'meera@kavora');

  // Her phone book entry already has a dated payment, so the ledger isn't asked about her.
  const jane: DeviceContact = {
    id: '3',
    number: '9876500003',
    name: 'Jane',
    latestTransaction: { id: 'of the phone', epochTimestamp: 3 },
  };
  // Ravi's number must be cut to ten digits before the lookup. "Self pay" gets no payment although
  // its number has a known address, the stranger has no address, and the last card has no number.
  const cards = [
    card('Ravi', '+91 98765 00001'),
    card('Meera', '9876500002'),
    card('Jane', '9876500003'),
    card('Self pay', '9876500002'),
    card('Stranger', '9876500009'),
    card('Nobody'),
  ];
  const payments = async (type: 'PRE_FETCHED' | 'SERVER', given: SearchResultCard[]) => {
    const people = await getContactDetailsFromPrimitiveCardWithLastTxn(given, type, (number) =>
      number === jane.number ? jane : undefined,
    );
    return people.map(({ latestTransaction }) => latestTransaction?.id);
  };
  // Results keep the order of the cards, even though the lookups run side by side.
  expect(await payments('PRE_FETCHED', cards)).toEqual([
    'ravi@kavora',
    'meera@kavora',
    'of the phone',
    undefined,
    undefined,
    undefined,
  ]);
  // Sorted because the order of the calls isn't fixed: an address from memory is ready before one
  // from the table. Six cards lead to just two questions.
  expect(asked.toSorted()).toEqual(['meera@kavora 9876500002', 'ravi@kavora 9876500001']);
  // For a card from the server, the number is passed on unchanged as the only argument, so an
  // address in that place works without any lookup.
  expect(await payments('SERVER', [card('Om', 'om@kavora')])).toEqual(['om@kavora']);
});
