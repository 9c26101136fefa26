import { createSelector, createSlice, original, type PayloadAction } from '@reduxjs/toolkit';
import type { Transaction } from '@/db/tables';
import type { PhoneBookEntry } from '@/native/contracts/contacts';
import { isSameData } from '@/platform/json';
import { tenDigitsOf } from '@/platform/text/numbers';
import { userSignedOut } from '@/session/session';

/** A contact of the phone book, as the native side returns it. */
export interface DeviceContact extends PhoneBookEntry {
  id: string;
  /** The user's last payment with them, where contacts were loaded with it. */
  latestTransaction?: Transaction;
}

type ContactsByNumber = ReadonlyMap<string, DeviceContact>;

interface ContactsState {
  /** By `number`. */
  contacts: ContactsByNumber;
  /** Contacts are to be loaded with their last transaction. */
  fetchContactWithVpa: boolean;
}

const initialContacts: ContactsState = { contacts: new Map(), fetchContactWithVpa: false };

/** Shares its slice name with the library's session; their action names differ. */
export const ContactsSlice = createSlice({
  name: 'CLSessionContext',
  initialState: initialContacts,
  reducers: {
    /** Takes the place of all contacts; of several with the same number the last one stays. */
    updateContacts: (state, { payload }: PayloadAction<readonly DeviceContact[]>) => {
      const contacts = new Map(payload.map((contact) => [contact.number, contact]));
      const held = original(state)?.contacts.values() ?? [];
      // They are loaded whenever people come back to the app. Lists begin anew only with others.
      if (!isSameData([...held], [...contacts.values()])) {
        state.contacts = contacts;
      }
    },
    updateFetchContactVpaState: (state, { payload }: PayloadAction<boolean>) => {
      state.fetchContactWithVpa = payload;
    },
  },
  extraReducers: (builder) => {
    // They carry the user's payments.
    builder.addCase(userSignedOut, (state) => {
      state.contacts = new Map();
    });
  },
});

export const { updateContacts, updateFetchContactVpaState } = ContactsSlice.actions;

interface WithContacts {
  Contacts: ContactsState;
}

export const getContacts = ({ Contacts }: WithContacts) => Contacts;
export const getContactSliceState = ({ Contacts }: WithContacts) => Contacts.fetchContactWithVpa;

/** In the order of the phone book. */
export const getContactList = createSelector(
  ({ Contacts }: WithContacts) => Contacts.contacts,
  (contacts): readonly DeviceContact[] => [...contacts.values()],
);

export type FindContact = (number: string) => DeviceContact | undefined;

/**
 * Finds the contact with a number, however the phone book writes it. Of several with one number the
 * one with the same text, else the last.
 */
export const getContactFinder = createSelector(
  ({ Contacts }: WithContacts) => Contacts.contacts,
  (contacts): FindContact => {
    const byTenDigits = new Map<string, DeviceContact>();
    for (const contact of contacts.values()) {
      const digits = tenDigitsOf(contact.number);
      if (digits) {
        byTenDigits.set(digits, contact);
      }
    }
    return (number) => contacts.get(number) ?? byTenDigits.get(tenDigitsOf(number) ?? '');
  },
);

interface ContactSyncState {
  /** The phone book changed: the next fetch goes to the server. */
  forceContactSync: boolean;
}

const initialSync: ContactSyncState = { forceContactSync: false };

export const ContactSyncSlice = createSlice({
  name: 'ContactSync',
  initialState: initialSync,
  reducers: {
    setForceContactSync: (state, { payload }: PayloadAction<boolean>) => {
      state.forceContactSync = payload;
    },
  },
});

export const { setForceContactSync } = ContactSyncSlice.actions;

export const getForceContactSyncGlobal = ({ ContactSync }: { ContactSync: ContactSyncState }) =>
  ContactSync.forceContactSync;
