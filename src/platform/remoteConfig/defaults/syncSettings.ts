import type { ActionType } from '@/network/wire/actionTypes';
import type { DataSyncType } from '@/network/wire/dataSync';
import { staticImage } from '@/platform/assets/staticImage';
import { deepFreeze } from './deepFreeze';

/** Lists of data stores, by page path or action type. */
export type DataStoreSyncMap = Readonly<Record<string, readonly DataSyncType[]>>;

/** Data stores that are synchronised when a page is fetched. */
export const PAGE_FETCH_DATA_SYNCS: DataStoreSyncMap = deepFreeze({
  '/upi/onboard/link_upi_accounts': ['KVUPI__PAYER_ACCOUNT_STATIC', 'KVUPI__PAYER_ACCOUNT_DYNAMIC'],
  '/upi/onboard/upi_accounts': ['KVUPI__PAYER_ACCOUNT_STATIC', 'KVUPI__PAYER_ACCOUNT_DYNAMIC'],
});

/** Data stores that are synchronised when an action is called. */
export const API_CALL_DATA_SYNCS: DataStoreSyncMap = Object.freeze({});

const actionsThatChangeAccounts: readonly ActionType[] = [
  'KVUPI__BANK_ACCOUNT_REMOVE',
  'KVUPI__BANK_SELECT',
  'KVUPI__BANK_ACCOUNT_SET_AS_PRIMARY',
  'KVUPI__BANK_ACCOUNT_SET_PIN_CARD',
  'KVUPI__BANK_ACCOUNT_SET_PIN_UID_INIT',
  'KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT',
];

/** Data stores that are cleared when an action runs. */
export const API_CALL_DATA_STORE_DELETE: DataStoreSyncMap = deepFreeze(
  Object.fromEntries(
    actionsThatChangeAccounts.map((type): [string, DataSyncType[]] => [
      type,
      ['KVUPI__PAYER_ACCOUNT_DYNAMIC', 'KVUPI__PAYER_ACCOUNT_STATIC'],
    ]),
  ),
);

/** Settings of the transaction ledger. The whole record is also stored for native code. */
export interface TxnLedgerConfig {
  readonly isSyncEnabled: boolean;
  readonly syncIntervalMins: number;
  readonly syncRetryBackoffMins: number;
  readonly pendingPollingIntervalMillis: number;
  /** How many older transactions the native ledger sync is asked for. */
  readonly limit: number;
  readonly pollingIntervalMillis: number;
  /** Page size of requests to the server. */
  readonly fetchLimit: number;
  readonly cacheRetentionDays: number;
  readonly syncIntervalHours: number;
  /** Page size of reads from the local database. */
  readonly dbPaginationLimit: number;
  /** Transaction pages that are opened from these sources don't request pending transactions. */
  readonly excludedSourceValues: readonly string[];
  readonly enableSearchFilter: boolean;
  /** The native sync runs again whenever this value changes. */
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
