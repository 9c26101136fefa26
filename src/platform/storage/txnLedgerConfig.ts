import { parseOr } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { AsyncStorageKey } from './AsyncStorageKey';
import { keyValueStore } from './keyValueStore';
import { mirrorToUserDefaults, userDefaults } from './userDefaults';

/** How far the transaction ledger has been synced, in epoch milliseconds. */
export interface TxnLedgerSyncConfig {
  oldTransactionsSyncTime?: number | null;
  newTransactionsSyncTime?: number | null;
}

/** Stores the remote ledger settings for native code. It doesn't wait until they are written. */
export async function storeTxnLedgerRemoteConfig(settingsText: string): Promise<void> {
  const key = AsyncStorageKey.TRANSACTION_LEDGER_CONFIG;
  // If this fails, the settings are written again after the next fetch.
  void keyValueStore.set(key, settingsText).catch(() => undefined);
  void mirrorToUserDefaults(key, settingsText);
}

/** Reads the sync times. On iOS, they are in the user defaults. */
export async function retrieveTxnLedgerSyncConfig(): Promise<TxnLedgerSyncConfig | undefined> {
  if (isIOS) {
    const [oldTransactionsSyncTime, newTransactionsSyncTime] = await Promise.all([
      readTime(AsyncStorageKey.OLD_TRANSACTIONS_SYNC_TIME),
      readTime(AsyncStorageKey.NEW_TRANSACTIONS_SYNC_TIME),
    ]);
    return { oldTransactionsSyncTime, newTransactionsSyncTime };
  }
  const text = await keyValueStore.get(AsyncStorageKey.TRANSACTION_LEDGER_SYNC_CONFIG);
  return parseOr<TxnLedgerSyncConfig | undefined>(text, undefined);
}

/** Stores the sync times. They are passed as the JSON text of a `TxnLedgerSyncConfig`. */
export async function updateTxnLedgerSyncConfig(configText: string): Promise<void> {
  try {
    if (!isIOS) {
      await keyValueStore.set(AsyncStorageKey.TRANSACTION_LEDGER_SYNC_CONFIG, configText);
      return;
    }
    const config = JSON.parse(configText) as TxnLedgerSyncConfig;
    await Promise.all([
      writeTime(AsyncStorageKey.OLD_TRANSACTIONS_SYNC_TIME, config.oldTransactionsSyncTime),
      writeTime(AsyncStorageKey.NEW_TRANSACTIONS_SYNC_TIME, config.newTransactionsSyncTime),
    ]);
  } catch {
    // The stored times are now too old, so the next sync only repeats some work.
  }
}

async function readTime(key: string): Promise<number | undefined> {
  const text = await userDefaults.getString(key);
  return text ? Number.parseInt(text, 10) : undefined;
}

function writeTime(key: string, time: number | null | undefined): Promise<void> {
  return time ? userDefaults.setString(String(time), key) : userDefaults.removeValue(key);
}
