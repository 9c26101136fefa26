import { createSlice } from '@reduxjs/toolkit';

/** A contact of the phone book, as the native side returns it. */
export interface DeviceContact {
  id: string;
  /** As the phone book holds it; it may start with "+91". */
  number: string;
  name: string;
  photoUri?: string;
}

interface ContactsState {
  /** By `number`. */
  contacts: ReadonlyMap<string, DeviceContact>;
  /** Contacts are to be loaded with their last transaction. */
  fetchContactWithVpa: boolean;
}

const initialContacts: ContactsState = { contacts: new Map(), fetchContactWithVpa: false };

/** Shares its slice name with the library's session; their action names differ. */
export const ContactsSlice = createSlice({
  name: 'CLSessionContext',
  initialState: initialContacts,
  reducers: {},
});

interface ContactSyncState {
  /** The phone book changed: the next fetch goes to the server. */
  forceContactSync: boolean;
}

const initialSync: ContactSyncState = { forceContactSync: false };

export const ContactSyncSlice = createSlice({
  name: 'ContactSync',
  initialState: initialSync,
  reducers: {},
});
