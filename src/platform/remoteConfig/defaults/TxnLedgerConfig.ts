import { staticImage } from '@/platform/constants/staticImage';
import { deepFreeze } from './deepFreeze';

/** Settings of the transaction ledger; the whole record is also stored for native code. */
export interface TxnLedgerConfig {
  readonly isSyncEnabled: boolean;
  readonly syncIntervalMins: number;
  readonly syncRetryBackoffMins: number;
  readonly pendingPollingIntervalMillis: number;
  /** Number of older transactions asked of the native ledger sync. */
  readonly limit: number;
  readonly pollingIntervalMillis: number;
  /** Page size of requests to the server. */
  readonly fetchLimit: number;
  readonly cacheRetentionDays: number;
  readonly syncIntervalHours: number;
  /** Page size of reads from the local database. */
  readonly dbPaginationLimit: number;
  /** Pages of transactions opened from these sources ask for no pending transactions. */
  readonly excludedSourceValues: readonly string[];
  readonly enableSearchFilter: boolean;
  /** A change of this value runs the native sync again. */
  readonly triggerNativeDBSync: number;
  readonly enableP2PLedger: boolean;
  readonly cashBackIconURL: string;
  readonly selfPayIconURL: string;
  readonly autoPayURL: string;
  readonly noResultIcon: string;
  readonly filterSettingsWhite: string;
  readonly filterSettingsBlue: string;
  readonly filterRemoveIcon: string;
  readonly filterDisabledIcon: string;
}

export const DefaultTxnLedgerConfig: TxnLedgerConfig = deepFreeze({
  isSyncEnabled: true,
  syncIntervalMins: 1440,
  syncRetryBackoffMins: 10,
  pendingPollingIntervalMillis: 10_000,
  limit: 49,
  pollingIntervalMillis: 10_000,
  fetchLimit: 30,
  cacheRetentionDays: 365,
  syncIntervalHours: 1,
  dbPaginationLimit: 20,
  excludedSourceValues: ['HISTORY'],
  enableSearchFilter: true,
  triggerNativeDBSync: -1,
  enableP2PLedger: false,
  cashBackIconURL: staticImage('transaction/send_money/history_cashback.png'),
  selfPayIconURL: staticImage('app/self_pay.png'),
  autoPayURL: staticImage('autopay/autopay_transaction.png'),
  noResultIcon: staticImage('transaction/noResultIcon.png'),
  filterSettingsWhite: staticImage('transaction/filterSettingsWhite.png'),
  filterSettingsBlue: staticImage('transaction/filterSetting.png'),
  filterRemoveIcon: staticImage('transaction/filterRemoveIcon2.png'),
  filterDisabledIcon: staticImage('transaction/filterDisabled.png'),
});
