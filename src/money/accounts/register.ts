/*
 * Connects the stores of bank accounts to the app when it is imported: synced data is written to
 * the static or the dynamic store by its type, upcalls prepare sync requests and clear one half,
 * and the cache map is reset when the user leaves.
 */
import { dataSyncWriters } from '@/db/dataSyncWriters';
import { upcalls } from '@/platform/upcalls/upcalls';
import { whenUserLeaves } from '@/session/userLeaves';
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

upcalls.register('prepareDataSyncRequests', (types) => dataSyncRequestHandler(types));
upcalls.register('clearPayerAccounts', (half) =>
  half === 'STATIC'
    ? PayerAccountsDataStore.clearStaticDataStore()
    : PayerAccountsDataStore.clearDynamicDataStore(),
);

whenUserLeaves(() => PayerAccountCacheMap.resetCacheMap());
