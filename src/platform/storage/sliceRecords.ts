/** Where the slices of the state that outlive the process are kept. */
export const sliceRecords = {
  UPILiteStore: 'persistConfig:UPILiteStore',
  ChooseToPay: 'persistConfig:ChooseToPay',
  TxnLedger: 'persistConfig:TxnLedger',
  ContactSync: 'persistConfig:ContactSync',
  homepageCache: 'homepageCachePersistConfig',
  homeIntent: 'homeIntentSliceConfig',
  RecentPayees: 'recentPayeesPersistConfig',
} as const;
