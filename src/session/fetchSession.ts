import { createAsyncThunk } from '@reduxjs/toolkit';

import { retrieveSession } from './sessionStorage';
import { withoutTokens } from './withoutTokens';

import { nativeModule } from '@/native/nativeModule';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { parseOr } from '@/platform/json/parseOr';
import { isAndroid } from '@/platform/system/platform';

import type { Session } from '@/network/wire/Session';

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
  const mirrored = isAndroid ? await readMirror() : null;
  const found = mirrored ?? (await retrieveSession());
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

/** The native side's copy. One that can't be had or read leaves the stored session. */
async function readMirror(): Promise<Session | null> {
  const text = await nativeModule('AuthModule')
    .getSession()
    .catch(() => null);
  return text ? parseOr<Session | null>(text, null) : null;
}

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
