/*
 * Checks how the phone's contacts are listed, copied into ContactTable and watched for changes.
 * The permission and the phone book are mocks that a test changes between calls, while the copied
 * rows are read back from the database. The contacts module is loaded once for all tests, so its
 * observing state carries over. The last test therefore relies on no earlier one having called
 * startObservingContactChanges.
 */
import { database } from '@/db/database';
import { ContactTable } from '@/db/tables';
import '@/people/contacts/register';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { CONTACTS_EVENT } from '../contracts/contacts';
import { contactsModule, listenToContacts } from './contacts';

let mockGrant = 'granted';
let mockContacts: object[] = [];
const mockRead = jest.fn(async () => mockContacts);
let mockTellChange: (() => void) | undefined;
jest.mock('react-native-permissions', () => ({ check: async () => mockGrant }));
jest.mock('expo-contacts', () => ({
  Contact: { getAllDetails: () => mockRead() },
  ContactField: {},
  ContactsSortOrder: {},
  addContactsChangeListener: (listener: () => void) => {
    mockTellChange = listener;
  },
}));

const ravi = { fullName: 'Ravi Menon', phones: [{ number: '+91 98765 00001' }] };
const meera = { fullName: 'Meera Iyer', phones: [{ number: '9876500002' }] };
const rows = () =>
  database.read((db) => db.select().from(ContactTable).orderBy(ContactTable.number));

// The key-value store is emptied along with the table, because marks saved by one test would
// otherwise apply to the next one's contacts.
beforeEach(async () => {
  mockGrant = 'granted';
  mockContacts = [ravi];
  await keyValueStore.clearAll();
  await database.write((db) => db.delete(ContactTable));
});

// In the first contact, '+919876500001' has the same ten digits as the number before it, so the
// earlier spelling wins. An empty name falls back to the company, then to the number, and a phone
// entry without a number gives no row.
test('all numbers are listed as they are written, but a contact’s repeated number only once', async () => {
  mockContacts = [
    { ...ravi, phones: [...ravi.phones, { number: '+919876500001' }, { number: '022 2345 6789' }] },
    {
      fullName: '',
      company: 'Land Office',
      phones: [{ number: '1930' }],
      thumbnail: 'content://1',
    },
    { fullName: null, company: null, phones: [{ number: '9876500005' }, { number: null }] },
    { fullName: 'Only Mail', phones: [] },
  ];
  expect(JSON.parse(await contactsModule.fetchUserContacts(true))).toEqual([
    { id: '1', name: 'Ravi Menon', number: '+91 98765 00001' },
    { id: '2', name: 'Ravi Menon', number: '022 2345 6789' },
    { id: '3', name: 'Land Office', number: '1930', photoUri: 'content://1' },
    { id: '4', name: '9876500005', number: '9876500005' },
  ]);
});

test('marks also apply to contacts that are copied later, and stay when the key-value store is cleared', async () => {
  const marks = ['9876500001', '9876500002'].map((sanitizedNumber) => ({
    sanitizedNumber,
    isWhitelisted: true as const,
  }));
  await contactsModule.updateContacts(marks);
  await contactsModule.syncContacts();
  // The second mark has had no matching contact until now, so it must have been kept apart from
  // the rows.
  mockContacts = [ravi, meera];
  await contactsModule.syncContacts();
  // Removes the stored marks, so the next copy can only keep what the rows already hold.
  await keyValueStore.clearAll();
  await contactsModule.syncContacts();
  expect((await rows()).map(({ isWhitelisted }) => isWhitelisted)).toEqual([true, true]);
});

test('contacts are observed as soon as the app may read them, and only real changes are reported', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  const heard: unknown[] = [];
  listenToContacts(CONTACTS_EVENT, (payload) => heard.push(payload));
  mockGrant = 'denied';
  mockRead.mockClear();
  // Without the permission, this only notes the wish to observe. The listener is attached by the
  // first copy that may read.
  await contactsModule.startObservingContactChanges();
  await contactsModule.syncContacts();
  expect([mockRead.mock.calls, mockTellChange]).toEqual([[], undefined]);

  mockGrant = 'granted';
  await contactsModule.syncContacts();
  mockRead.mockClear();
  const change = async () => {
    mockTellChange?.();
    mockTellChange?.();
    await jest.advanceTimersByTimeAsync(2_000);
    // This waits for the copy that the change has started.
    await contactsModule.syncContacts();
  };
  await change();
  expect(heard).toEqual([]);
  mockContacts = [ravi, meera];
  await change();
  expect(heard).toEqual([true]);
  // Two rounds with two reads each: one by the delayed copy, which both notifications of a round
  // share, and one by the syncContacts call.
  expect(mockRead).toHaveBeenCalledTimes(4);
  expect(await rows()).toHaveLength(2);
});
