import { createAsyncThunk } from '@reduxjs/toolkit';
import type { Session } from '@/network/wire/Session';
import { unawaited } from '@/platform/async/unawaited';
import { storeSession } from './sessionStorage';

/** Holds a new session, and keeps it for the next launch. */
export const updateSession = createAsyncThunk('Auth/storeSession', (session: Session) => {
  unawaited(() => storeSession(session));
  return session;
});
