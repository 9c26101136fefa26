import type { ActionType } from '@/network/vocabulary/ActionType';
import type { DataSyncType } from '@/network/vocabulary/DataSyncType';
import { deepFreeze } from './deepFreeze';

/** Page path or action type to data stores, in their order. */
export type DataStoreSyncMap = Readonly<Record<string, readonly DataSyncType[]>>;

/** Stores synchronised with the fetch of a page. */
export const PAGE_FETCH_DATA_SYNCS: DataStoreSyncMap = deepFreeze({
  '/upi/onboard/link_upi_accounts': ['KVUPI__PAYER_ACCOUNT_STATIC', 'KVUPI__PAYER_ACCOUNT_DYNAMIC'],
  '/upi/onboard/upi_accounts': ['KVUPI__PAYER_ACCOUNT_STATIC', 'KVUPI__PAYER_ACCOUNT_DYNAMIC'],
});

/** Stores synchronised with the call of an action. */
export const API_CALL_DATA_SYNCS: DataStoreSyncMap = Object.freeze({});

const actionsThatChangeAccounts: readonly ActionType[] = [
  'KVUPI__BANK_ACCOUNT_REMOVE',
  'KVUPI__BANK_SELECT',
  'KVUPI__BANK_ACCOUNT_SET_AS_PRIMARY',
  'KVUPI__BANK_ACCOUNT_SET_PIN_CARD',
  'KVUPI__BANK_ACCOUNT_SET_PIN_UID_INIT',
  'KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT',
];

/** Stores cleared when an action runs. */
export const API_CALL_DATA_STORE_DELETE: DataStoreSyncMap = deepFreeze(
  Object.fromEntries(
    actionsThatChangeAccounts.map((type): [string, DataSyncType[]] => [
      type,
      ['KVUPI__PAYER_ACCOUNT_DYNAMIC', 'KVUPI__PAYER_ACCOUNT_STATIC'],
    ]),
  ),
);
