import { useRef } from 'react';
import { nativeModule } from '@/native/nativeModule';
import { CustomCrashlyticsLogger } from '@/platform/analytics/analyticsServices';
import { limitWait } from '@/platform/async';
import { errorText } from '@/platform/json';
import { fetchContactSyncConfig } from '@/platform/remoteConfig/getters';
import { dispatch } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';
import { updateContacts, type DeviceContact } from './ContactsSlice';

/** A slow phone takes a while to load thousands of contacts. */
const LONGEST_LOAD_MS = 30_000;

/**
 * Loads the phone's contacts into the state. Requests during a load are dropped. `onLoaded` is
 * called after each load, even if it has failed.
 */
export function useContacts(
  onLoaded: () => void,
  enableP2PLedger: boolean,
  fetchContactWithVpa: boolean,
) {
  const isLoading = useRef(false);

  async function load(): Promise<void> {
    if (isLoading.current) {
      return;
    }
    isLoading.current = true;
    await loadContacts(enableP2PLedger && fetchContactWithVpa);
    isLoading.current = false;
    onLoaded();
  }

  return { fetchAndStoreContacts: () => void load() };
}

/** The loads of several screens may overlap, and an older one must not undo a newer one. */
let loads = 0;
let newestStored = 0;

async function loadContacts(withLastTransaction: boolean): Promise<void> {
  loads += 1;
  const load = loads;
  const wasReset = watchForReset();
  const call = withLastTransaction ? 'fetchUserContactsWithLastTxn' : 'fetchUserContacts';
  // The remote setting may lack this field, but the phone accepts only a boolean.
  const syncEnabled = Boolean(fetchContactSyncConfig().syncEnabled);
  try {
    const text = await limitWait(
      nativeModule('ContactsModule')[call](syncEnabled),
      LONGEST_LOAD_MS,
    );
    const contacts = JSON.parse(text) as DeviceContact[];
    if (load > newestStored && !wasReset()) {
      dispatch(updateContacts(contacts));
      newestStored = load;
    }
    report(
      withLastTransaction ? 'ContactsWithLastTxnFetchSuccess' : 'ContactsFetchSuccess',
      `fetched contacts from Native: ${contacts.length}`,
    );
  } catch (error) {
    report('ContactsFetchError', `Error fetching contacts from Native: ${errorText(error)}`);
  }
}

function report(name: string, message: string): void {
  CustomCrashlyticsLogger.logError(name, 'useContacts', message);
}
