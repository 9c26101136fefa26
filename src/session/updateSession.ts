import { createAsyncThunk } from '@reduxjs/toolkit';

import { storeSession } from './sessionStorage';

import { unawaited } from '@/platform/async/unawaited';

import type { Session } from '@/network/wire/Session';

/** Holds a new session, and keeps it for the next launch. */
export const updateSession = createAsyncThunk('Auth/storeSession', (session: Session) => {
  unawaited(() => storeSession(session));
  return session;
});
