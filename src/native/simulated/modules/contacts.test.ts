import { waitFor } from '@testing-library/react-native';
import { database } from '@/db/database';
import { ContactTable, Transaction } from '@/db/tables';
import { CONTACTS_EVENT } from '@/native/contracts/contacts';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import '@/people/contacts/register';
import { isContactSynced } from '@/platform/storage/AsyncStorageUtil';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { loadAs } from '@/testing/phoneVariants';
import { phone } from '../phone';

const contacts = nativeModule('ContactsModule');
const { ContactsModule, Permissions } = phone.modules;

const RAVI = '9876500001';
const allow = (grant: 'granted' | 'limited') =>
  Permissions.change({ results: { 'android.permission.READ_CONTACTS': grant } });
const mark = (sanitizedNumber: string) => ({ sanitizedNumber, isWhitelisted: true as const });
const rows = () => database.read((db) => db.select().from(ContactTable));
const rowOf = async (name: string) =>
  (await rows()).find(({ displayName }) => displayName === name);

beforeEach(async () => {
  await Promise.all([
    phone.reset(),
    keyValueStore.clearAll(),
    database.write(async (db) => {
      await db.delete(ContactTable);
      await db.delete(Transaction);
    }),
  ]);
  allow('granted');
});

test('the contacts module lists and copies only the contacts that the user shares', async () => {
  const listed = async () => JSON.parse(await contacts.fetchUserContacts(true)).length;

  Permissions.change({ results: {} });
  await contacts.syncContacts();
  expect([await listed(), (await rows()).length, await isContactSynced()]).toEqual([0, 0, false]);

  allow('limited');
  await contacts.syncContacts();
  expect([await listed(), (await rows()).length, await isContactSynced()]).toEqual([5, 5, true]);

  allow('granted');
  ContactsModule.change({ size: 3000 });
  await contacts.syncContacts();
  expect([await listed(), (await rows()).length]).toEqual([3000, 3000]);
  expect((await rows()).some(({ sanitizedNumber }) => sanitizedNumber?.startsWith('987651'))).toBe(
    false,
  );
});

test('the contacts module keeps the row of a deleted contact, and uses it with its mark when the contact returns', async () => {
  await contacts.syncContacts();
  await contacts.updateContacts([{ ...mark(RAVI), metadata: { kvUserId: 'U1' } }]);
  const before = await rowOf('Ravi Menon');
  expect(before).toMatchObject({
    status: 1,
    sanitizedNumber: RAVI,
    isWhitelisted: true,
    metadata: { kvUserId: 'U1' },
  });
  expect(await rowOf('Jane Smith')).toMatchObject({ sanitizedNumber: null, isWhitelisted: false });

  ContactsModule.change({ size: 0 });
  await contacts.syncContacts();
  expect(await rowOf('Ravi Menon')).toMatchObject({ id: before?.id, status: 2 });

  ContactsModule.change({ size: 30 });
  await contacts.syncContacts();
  expect(await rowOf('Ravi Menon')).toEqual({ ...before, updatedAt: expect.any(Number) });
});

test('the contacts module replaces all marks, and also marks contacts that are added later', async () => {
  await contacts.updateContacts([mark(RAVI)]);
  await contacts.syncContacts();
  expect((await rowOf('Ravi Menon'))?.isWhitelisted).toBe(true);

  await contacts.updateContacts([mark('9876599999')]);
  ContactsModule.change({ added: [{ name: 'New', number: '+91 98765 99999' }] });
  await contacts.syncContacts();
  const marked = (await rows()).filter(({ isWhitelisted }) => isWhitelisted);
  expect(marked.map(({ displayName }) => displayName)).toEqual(['New']);
});

test('the contacts module reports and copies changes while it observes the phone book', async () => {
  const heard: unknown[] = [];
  onNativeEvent('ContactsModule', CONTACTS_EVENT, (payload) => heard.push(payload));
  ContactsModule.change({ size: 0 });
  await contacts.startObservingContactChanges();
  ContactsModule.change({ added: [{ name: 'New', number: '9876599999' }] });
  expect(heard).toEqual([true]);
  await waitFor(async () => expect(await rows()).toHaveLength(1));
});

test('the contacts module copies slowly, without setting the flag, or not at all, depending on its settings', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  ContactsModule.change({ copying: 'slow' });
  await contacts.syncContacts();
  phone.restart();
  await jest.advanceTimersByTimeAsync(5000);
  expect(await isContactSynced()).toBe(false);
  await contacts.syncContacts();
  await contacts.syncContacts();
  await jest.advanceTimersByTimeAsync(5000);
  jest.useRealTimers();
  await waitFor(async () => expect(await isContactSynced()).toBe(true));

  await keyValueStore.clearAll();
  ContactsModule.change({ copying: 'unnoticed' });
  await contacts.syncContacts();
  expect([(await rows()).length, await isContactSynced()]).toEqual([30, false]);
  ContactsModule.change({ copying: 'fails' });
  await expect(contacts.syncContacts()).rejects.toThrow('could not be copied');
});

test('the contacts module sets the flag for a finished copy in the user defaults on iOS', async () => {
  const ios = loadAs('ios', () => {
    require('@/people/contacts/register');
    return (require('../phone') as typeof import('../phone')).phone.modules;
  });
  ios.Permissions.change({ results: { 'ios.permission.CONTACTS': 'limited' } });
  await ios.ContactsModule.calls.syncContacts();
  expect(ios.UserDefaultsModule.state.values).toEqual({ CONTACT_SYNCED: true });
  expect(await keyValueStore.get('CONTACT_SYNCED')).toBeNull();
});

test('the contacts module adds the last payment to each contact, whether it was sent or received', async () => {
  const meera = { payeeVpa: 'meera@kavora', payeeContactNumber: '9876500002' };
  const payments = [
    { id: 'T1', epochTimestamp: 1, entryType: 'DEBIT', payerVpa: 'asha@kavora', ...meera },
    { id: 'T4', epochTimestamp: 4, entryType: 'CREDIT', payerVpa: meera.payeeVpa },
    { id: 'T3', epochTimestamp: 3, entryType: 'CREDIT', payerVpa: meera.payeeVpa },
    { id: 'T5', epochTimestamp: 5, entryType: 'CREDIT', payerVpa: 'stranger@kavora' },
    { id: 'T2', epochTimestamp: 2, entryType: 'DEBIT', payeeContactNumber: RAVI, payeeVpa: 'ravi' },
  ];
  await database.write((db) => db.insert(Transaction).values(payments));
  const listed = JSON.parse(await contacts.fetchUserContactsWithLastTxn(true)) as {
    name: string;
    latestTransaction?: { id: string };
  }[];
  const withPayment = listed.filter(({ latestTransaction }) => latestTransaction);
  expect(withPayment.map(({ name, latestTransaction }) => [name, latestTransaction?.id])).toEqual([
    ['Ravi Menon', 'T2'],
    ['Meera Iyer', 'T4'],
  ]);
});
