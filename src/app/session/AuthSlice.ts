import { createSlice } from '@reduxjs/toolkit';

import type { Session } from '@/network/wire/Session';

/** What the app knows of its user and of how this launch began. */
export interface AuthState {
  /** Unset until the session has been fetched at launch. */
  SESSION?: Session;
  /** Any JSON value that the server marked the user with. */
  isMockedUser: unknown;
}

const initialState: AuthState = { isMockedUser: null };

export const AuthSlice = createSlice({ name: 'Auth', initialState, reducers: {} });
