import { dataSyncWriters } from '@/db/dataSync';
import { ContactDataStore } from './ContactDataStore';

dataSyncWriters.register('KVCBC__WHITELISTED_CONTACTS', (response) =>
  ContactDataStore.updateWhitelistedContact(response),
);
