import { createAsyncThunk } from '@reduxjs/toolkit';
import type { Session } from '@/network/wire/Session';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { findSession } from './findSession';
import { withoutTokens } from './withoutTokens';

/** The session of somebody whom the app doesn't know yet. */
export const signedOutSession: Session = {
  isLoggedIn: false,
  isUPISessionActive: false,
  orbanaFirstUser: false,
  twoFa: false,
  ts: 0,
};

/** Whose app this is, from what the last run left behind. */
export const fetchSession = createAsyncThunk('Auth/fetchSession', async () => {
  report('SESSION_FETCH_START', { msg: 'Session Fetch started' });
  const { session: found, mirrored } = await findSession();
  report('SESSION_FETCH_COMPLETE', {
    msg: 'Session Fetch complete',
    isLoggedIn: found?.isLoggedIn,
    isUPISessionActive: found?.isUPISessionActive,
    session: JSON.stringify(withoutTokens(found)),
    retrieveSessionNeeded: !mirrored,
    nativeSessionPayload: mirrored && JSON.stringify(withoutTokens(mirrored)),
  });
  return found ?? signedOutSession;
});

function report(
  eventName: 'SESSION_FETCH_START' | 'SESSION_FETCH_COMPLETE',
  params: Record<string, unknown>,
): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.USER_SESSION_EVENT,
      eventName: EVENT_TYPE[eventName],
      params,
    },
    ['Relic'],
  );
}
