import { dataSyncWriters } from '@/db/dataSyncWriters';
import { whenUserLeaves } from '@/entry/logout/logoutRoutineCleanup';
import { services } from '@/platform/services/services';
import {
  dataSyncRequestHandler,
  PayerAccountCacheMap,
  PayerAccountsDataStore,
} from './PayerAccountsDataStore';

dataSyncWriters.register('KVUPI__PAYER_ACCOUNT_STATIC', (response) =>
  PayerAccountsDataStore.writePayerAccountDetailsStatic(response),
);
dataSyncWriters.register('KVUPI__PAYER_ACCOUNT_DYNAMIC', (response) =>
  PayerAccountsDataStore.writePayerAccountDetailsDynamic(response),
);

services.register('prepareDataSyncRequests', (types) => dataSyncRequestHandler(types));
services.register('clearPayerAccounts', (half) =>
  half === 'STATIC'
    ? PayerAccountsDataStore.clearStaticDataStore()
    : PayerAccountsDataStore.clearDynamicDataStore(),
);

whenUserLeaves(() => PayerAccountCacheMap.resetCacheMap());
