import { store } from '@/app/store';
import { handleDataSyncResponse } from '@/db/dataSyncWriters';
import { CONTACTS_EVENT } from '@/native/contracts/contacts';
import { phone } from '@/native/simulated/phone';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { signedOutSession, updateSession } from '@/session/session';
import { handleContactSyncOnAppStart } from './handleContactSyncOnAppStart';
import './register';

const calls = () => phone.calls('ContactsModule').map(({ call }) => call);

beforeEach(() => phone.reset());

test('the phone book is watched only if a user is signed in at the start', async () => {
  const asha = { ...signedOutSession, isLoggedIn: true, at: 'at', rt: 'rt' };
  for (const session of [signedOutSession, { ...asha, rt: undefined }]) {
    await store.dispatch(updateSession(session));
    handleContactSyncOnAppStart();
    expect(calls()).toEqual([]);
  }

  await store.dispatch(updateSession(asha));
  phone.answer('ContactsModule', 'startObservingContactChanges', new Promise(() => undefined));
  handleContactSyncOnAppStart();
  expect(calls()).toEqual(['startObservingContactChanges', 'syncContacts']);
  phone.raise('ContactsModule', CONTACTS_EVENT, true);
  expect(store.getState().ContactSync.forceContactSync).toBe(true);
});

test.each([
  [undefined, []],
  [[], [[]]],
  [
    [{ mobileNumber: '9876500001', kvUserId: 'U1' }, { mobileNumber: 9876500002 }, {}],
    [
      [
        { sanitizedNumber: '9876500001', isWhitelisted: true, metadata: { kvUserId: 'U1' } },
        { sanitizedNumber: '9876500002', isWhitelisted: true },
      ],
    ],
  ],
])('for the list %j, the phone gets the marks %j', async (whitelistedContacts, marked) => {
  phone.answer('ContactsModule', 'updateContacts', undefined);
  await handleDataSyncResponse({
    type: 'KVCBC__WHITELISTED_CONTACTS',
    whitelistedContacts,
  } as DataSyncResponse);
  expect(phone.calls('ContactsModule').map(({ args }) => args[0])).toEqual(marked);
});
