import { createSlice } from '@reduxjs/toolkit';

export interface ContactSyncState {
  /** The phone book changed: the next fetch goes to the server. */
  forceContactSync: boolean;
}

const initialState: ContactSyncState = { forceContactSync: false };

export const ContactSyncSlice = createSlice({ name: 'ContactSync', initialState, reducers: {} });
