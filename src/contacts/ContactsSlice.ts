import { createSlice } from '@reduxjs/toolkit';

/** A contact of the phone book, as the native side returns it. */
export interface DeviceContact {
  id: string;
  /** As the phone book holds it; it may start with "+91". */
  number: string;
  name: string;
  photoUri?: string;
}

export interface ContactsState {
  /** By `number`. */
  contacts: ReadonlyMap<string, DeviceContact>;
  /** Contacts are to be loaded with their last transaction. */
  fetchContactWithVpa: boolean;
}

const initialState: ContactsState = { contacts: new Map(), fetchContactWithVpa: false };

/** Shares its slice name with the library's session; their action names differ. */
export const ContactsSlice = createSlice({ name: 'CLSessionContext', initialState, reducers: {} });
