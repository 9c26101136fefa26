import { dataSyncWriters } from '@/db/dataSyncWriters';
import { upcalls } from '@/platform/upcalls/upcalls';
import { ContactDataStore } from './ContactDataStore';

dataSyncWriters.register('KVCBC__WHITELISTED_CONTACTS', (response) =>
  ContactDataStore.updateWhitelistedContact(response),
);

// The phone's contacts module calls these. The table's module loads the query library, so it is
// only imported by the first call.
const contactTable = () => import('./contactTable');
upcalls.register('copyContacts', async (...copy) => (await contactTable()).copyContacts(...copy));
upcalls.register('markContacts', async (marks) => (await contactTable()).markContacts(marks));
upcalls.register('readLastPayments', async () => (await contactTable()).readLastPayments());
