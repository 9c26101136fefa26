/*
 * Runs its registrations as a side effect of being imported and exports nothing. It ties the
 * people grid to its widget type, hands the answers of three data syncs to the stores that write
 * them, and has both payee caches emptied when the user leaves, so nothing else needs to call the
 * stores for this.
 */
import { dataSyncWriters } from '@/db/dataSyncWriters';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';
import { whenUserLeaves } from '@/session/userLeaves';
import { MobileToVpaCacheMap, MobileToVpaDataStore } from './MobileToVpaDataStore';
import { PayeeDetailsCacheMap, PayeeDetailsDataStore } from './PayeeDetailsDataStore';
import { ClientSuggestedContactsList } from './suggested/ClientSuggestedContactsList';

// This view is not loaded lazily, because it is on the home page, which most starts open first.
registerWidgetView('CARD_SUMMARY_LIST', ClientSuggestedContactsList, 'CLIENT_SUGGESTED_CONTACTS');

dataSyncWriters.register('KVUPI__PAYEE_DETAILS_STATIC', (answer) =>
  PayeeDetailsDataStore.writePayeeDetailsStatic(answer),
);
dataSyncWriters.register('KVUPI__PAYEE_DETAILS_DYNAMIC', (answer) =>
  PayeeDetailsDataStore.writePayeeDetailsDynamic(answer),
);
dataSyncWriters.register('KVUPI__PHONE_TO_VPA', (answer) =>
  MobileToVpaDataStore.writeVpaForMobile(answer),
);

whenUserLeaves(() => PayeeDetailsCacheMap.resetCacheMap());
whenUserLeaves(() => MobileToVpaCacheMap.clearCacheMap());
