import { createSelector, createSlice, original, type PayloadAction } from '@reduxjs/toolkit';
import type { Transaction } from '@/db/tables';
import type { PhoneBookEntry } from '@/native/contracts/contacts';
import { isSameData } from '@/platform/json';
import { tenDigitsOf } from '@/platform/text/numbers';
import { userSignedOut } from '@/session/session';

/** A contact of the phone book, as the native side returns it. */
export interface DeviceContact extends PhoneBookEntry {
  id: string;
  /** The last payment between the user and this contact, if contacts were loaded with payments. */
  latestTransaction?: Transaction;
}

type ContactsByNumber = ReadonlyMap<string, DeviceContact>;

interface ContactsState {
  /** The keys are the numbers as the phone book has them. */
  contacts: ContactsByNumber;
  /** Whether contacts are loaded with their last transaction. */
  fetchContactWithVpa: boolean;
}

const initialContacts: ContactsState = { contacts: new Map(), fetchContactWithVpa: false };

/** The slice of the NPCI library's session has the same name, but its actions have other names. */
export const ContactsSlice = createSlice({
  name: 'CLSessionContext',
  initialState: initialContacts,
  reducers: {
    /** Replaces all contacts. If several have the same number, the last one is kept. */
    updateContacts: (state, { payload }: PayloadAction<readonly DeviceContact[]>) => {
      const contacts = new Map(payload.map((contact) => [contact.number, contact]));
      const held = original(state)?.contacts.values() ?? [];
      // Contacts are loaded each time that the user comes back to the app. If they are unchanged,
      // the old map stays, so that no list has to start again.
      if (!isSameData([...held], [...contacts.values()])) {
        state.contacts = contacts;
      }
    },
    updateFetchContactVpaState: (state, { payload }: PayloadAction<boolean>) => {
      state.fetchContactWithVpa = payload;
    },
  },
  extraReducers: (builder) => {
    // Contacts contain payments of the user.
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

/** The contacts in the order of the phone book. */
export const getContactList = createSelector(
  ({ Contacts }: WithContacts) => Contacts.contacts,
  (contacts): readonly DeviceContact[] => [...contacts.values()],
);

export type FindContact = (number: string) => DeviceContact | undefined;

/**
 * Finds the contact with a number, however the phone book writes it. If several contacts have the
 * number, one that is written in the same way is preferred, and otherwise the last one.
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
  /** The phone book has changed, so the next fetch has to ask the server. */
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
