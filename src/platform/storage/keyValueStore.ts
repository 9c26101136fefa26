import AsyncStorage from '@react-native-async-storage/async-storage';
import { errorText } from '@/platform/json';
import { storedKeys } from './storedKeys';

/** Keys of the key-value store, and of the iOS user defaults where a value is kept there too. */
export const AsyncStorageKey = {
  PERMISSIONS: 'permissions',
  SESSION: 'SESSION',
  MOCKED_USER: 'MOCKED_USER',
  INSTALL_SYCNED_PARAMS: 'INSTALL_SYNCED_PARAMS',
  INSTALL_DESYNCED_PARAMS: 'INSTALL_DESYNCED_PARAMS',
  IS_DOT_DISPLAYED: 'IS_DOT_DISPLAYED',
  TRANSACTION_LEDGER_CONFIG: 'TRANSACTION_LEDGER_CONFIG',
  AAPI_BASE_URL: 'aapi_base_url',
  UPDATE_NPCI_KEY: 'update_npci_key',
  TRANSACTION_LEDGER_SYNC_CONFIG: 'TRANSACTION_LEDGER_SYNC_CONFIG',
  OLD_TRANSACTIONS_SYNC_TIME: 'OLD_TRANSACTIONS_SYNC_TIME',
  NEW_TRANSACTIONS_SYNC_TIME: 'NEW_TRANSACTIONS_SYNC_TIME',
  CONTACT_SYNCED: 'CONTACT_SYNCED',
  IS_CONFIG_SYNC_RESET_DONE_FOR_VPA_V2: 'IS_CONFIG_SYNC_RESET_DONE_FOR_VPA_V2',
  LAST_CONTACT_FETCH_TIME: 'LAST_CONTACT_FETCH_TIME',
  UNFINISHED_CLEANUP: 'UNFINISHED_CLEANUP',
} as const;

export const CONTACTS_LAST_SYNCED_TIMESTAMP = 'CONTACTS_LAST_SYNCED_TIMESTAMP';

/** The app's small persistent texts by key. Every call may fail: the phone's disk may be full. */
export const keyValueStore = {
  get: (key: string): Promise<string | null> => AsyncStorage.getItem(key),
  set: (key: string, text: string): Promise<void> => AsyncStorage.setItem(key, text),
  remove: (key: string): Promise<void> => AsyncStorage.removeItem(key),

  /** All but the note of what a clean-up, of which this is a part, still has to do. */
  async clearAll(): Promise<void> {
    const keys = await storedKeys();
    await AsyncStorage.multiRemove(
      keys.filter((key) => key !== AsyncStorageKey.UNFINISHED_CLEANUP),
    );
  },
};

/** Empties the key-value store. What asks for it goes on, whatever becomes of it. */
export async function invalidateAsyncStoreHard(): Promise<void> {
  try {
    await keyValueStore.clearAll();
  } catch (error) {
    console.error('The key-value store could not be emptied: ', errorText(error));
  }
}
