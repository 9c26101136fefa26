import { dataSyncWriters } from '@/db/dataSyncWriters';
import { services } from '@/platform/services/services';
import { ContactDataStore } from './ContactDataStore';
import { handleContactSyncOnAppStart } from './handleContactSyncOnAppStart';

services.register('handleContactSyncOnAppStart', handleContactSyncOnAppStart);
dataSyncWriters.register('KVCBC__WHITELISTED_CONTACTS', (response) =>
  ContactDataStore.updateWhitelistedContact(response),
);
