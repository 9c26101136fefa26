import { combineReducers, configureStore, type Middleware } from '@reduxjs/toolkit';
import { useDispatch } from 'react-redux';
import { finishCleanup } from '@/entry/logout/logoutRoutineCleanup';
import { outdatedAccountsMiddleware } from '@/money/accounts/outdatedAccounts';
import { TransactionLedgerSlice } from '@/money/history/sync/TransactionLedgerSlice';
import { ChooseToPaySlice } from '@/money/payments/ChooseToPaySlice';
import { Aapi } from '@/network/client/Aapi';
import { dexcMiddleware } from '@/network/encryption/symmetricForm';
import { commonMiddleware } from '@/network/middlewares/commonMiddleware';
import { korvelMiddleware } from '@/network/middlewares/korvelMiddleware';
import { responseHeaderMiddleware } from '@/network/middlewares/responseHeaderMiddleware';
import { upiMiddleware } from '@/network/middlewares/upiMiddleware';
import { loginMiddleware } from '@/network/routing/answerSteps';
import { CLContextSlice } from '@/npci/CLContextSlice';
import { UPILiteSlice } from '@/npci/UPILiteSlice';
import { ContactsSlice, ContactSyncSlice } from '@/people/contacts/ContactsSlice';
import { RecentPayeesSlice } from '@/people/payees/RecentPayeesSlice';
import { DeviceInfoSlice } from '@/platform/device/DeviceInfoSlice';
import { RemoteConfigSlice } from '@/platform/remoteConfig/RemoteConfigSlice';
import { persistSlices, sliceRecords, withStoredSlices } from '@/platform/storage/persistSlices';
import { holdPersistor, holdStore } from '@/platform/storeRef';
import { UiContextSlice } from '@/platform/ui/UiContextSlice';
import { HomepageCacheSlice } from '@/serverPages/pages/cache/HomepageCacheSlice';
import { HomeIntentSlice } from '@/serverPages/pages/fetch/HomeIntentSlice';
import { AuthSlice } from '@/session/AuthSlice';
import { watchForReset } from '@/session/session';

/**
 * Every Redux action passes these middlewares in this order, after the one for thunks. Each gets an
 * API answer as the previous ones have left it: the answer must be decrypted before its session is
 * read, and the session must be stored before the answer opens a page.
 */
const middlewareChain: readonly Middleware[] = [
  Aapi.middleware,
  dexcMiddleware,
  responseHeaderMiddleware,
  korvelMiddleware,
  upiMiddleware,
  outdatedAccountsMiddleware,
  loginMiddleware,
  commonMiddleware,
];

const slices = combineReducers({
  UiContext: UiContextSlice.reducer,
  Auth: AuthSlice.reducer,
  Device: DeviceInfoSlice.reducer,
  CLStore: CLContextSlice.reducer,
  [Aapi.reducerPath]: Aapi.reducer,
  Contacts: ContactsSlice.reducer,
  UPILiteStore: UPILiteSlice.reducer,
  RemoteConfig: RemoteConfigSlice.reducer,
  ChooseToPay: ChooseToPaySlice.reducer,
  TxnLedger: TransactionLedgerSlice.reducer,
  homepageCache: HomepageCacheSlice.reducer,
  homeIntent: HomeIntentSlice.reducer,
  RecentPayees: RecentPayeesSlice.reducer,
  ContactSync: ContactSyncSlice.reducer,
});

export const store = configureStore({
  reducer: withStoredSlices(slices),
  // The state contains maps and remote values, which aren't serializable. The checks are also slow.
  middleware: (getDefaultMiddleware) =>
    getDefaultMiddleware({ serializableCheck: false, immutableCheck: false }).concat(
      middlewareChain,
    ),
  // Views are notified of an answer in the tick in which it arrives, not a frame later.
  enhancers: (getDefaultEnhancers) => getDefaultEnhancers({ autoBatch: { type: 'tick' } }),
});
holdStore(store);

const hasUserLeft = watchForReset();

/** Whether the last run had left data of a signed-out user, which had to be deleted first. */
export const hadUnfinishedCleanup = finishCleanup();

/** Restores these slices in the background, and stores them whenever they change. */
const persistor = persistSlices(
  store,
  sliceRecords,
  {
    UPILiteStore: ['liteBalanceUpdating', 'liteReactivating'],
    TxnLedger: ['txnDBWritestatus', 'newTxnDBWritestatus'],
  },
  // A stored slice is also outdated if the current user signs out while it is being read.
  () => hadUnfinishedCleanup.then(hasUserLeft),
);
holdPersistor(persistor);

export type RootState = ReturnType<typeof slices>;
export type AppDispatch = typeof store.dispatch;

export const useAppDispatch: () => AppDispatch = useDispatch;
