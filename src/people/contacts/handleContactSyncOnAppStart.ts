import { CONTACTS_EVENT } from '@/native/contracts/contacts';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { errorText } from '@/platform/json';
import { fetchContactSyncConfig } from '@/platform/remoteConfig/getters';
import { dispatch } from '@/platform/storeRef';
import { getSession } from '@/session/session';
import { setForceContactSync } from './ContactsSlice';

/** Calls the listener when the phone book changes, until the returned function is called. */
export const contactEventEmitter = {
  addContactChangeListener: (listener: (hasChanged: boolean) => void) =>
    onNativeEvent('ContactsModule', CONTACTS_EVENT, listener),
};

/**
 * If a user is signed in, this makes the phone copy its contacts, and watch them for changes as
 * long as the app runs.
 */
export function handleContactSyncOnAppStart(): void {
  const session = getSession();
  if (!session?.isLoggedIn || !session.at || !session.rt || !fetchContactSyncConfig().syncEnabled) {
    return;
  }
  contactEventEmitter.addContactChangeListener((hasChanged) => {
    dispatch(setForceContactSync(hasChanged));
  });
  const phone = nativeModule('ContactsModule');
  phone.startObservingContactChanges().catch(logFailure('Contacts are not observed:'));
  phone.syncContacts().catch(logFailure('Contacts are not copied:'));
}

const logFailure = (what: string) => (error: unknown) => console.warn(what, errorText(error));
