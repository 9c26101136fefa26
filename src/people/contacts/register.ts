import { dataSyncWriters } from '@/db/dataSync';
import { upcalls } from '@/platform/upcalls/upcalls';
import { ContactDataStore } from './ContactDataStore';
import { handleContactSyncOnAppStart } from './handleContactSyncOnAppStart';

upcalls.register('handleContactSyncOnAppStart', handleContactSyncOnAppStart);
dataSyncWriters.register('KVCBC__WHITELISTED_CONTACTS', (response) =>
  ContactDataStore.updateWhitelistedContact(response),
);
