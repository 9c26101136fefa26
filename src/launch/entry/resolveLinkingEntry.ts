/*
 * Judges the starting address by itself, without waiting for the session or the permissions, and
 * reports it when it yields a request. `launchOnCreate` begins this before `resolveEntry`, which
 * works out the full answer.
 */
import { createAsyncThunk } from '@reduxjs/toolkit';
import { getUpiRequestId } from '@/scan/intentUri';
import type { AppEntryMeta } from '@/session/AuthSlice';
import { getAppEntryRequestContext } from './getAppEntryRequestContext';
import { reportLaunch } from './reportLaunch';

/** What the starting address alone tells: enough to begin a payment, or to show a loader. */
export const resolveLinkingEntry = createAsyncThunk(
  'Auth/resolveLinkingEntry',
  (url: string): AppEntryMeta => {
    const requestContext = getAppEntryRequestContext(url);
    if (requestContext) {
      const { appEntryRequestType: entryMode, entryRequestURL = '' } = requestContext;
      reportLaunch(
        'INITAIL_URL_FETCH_COMPLETE',
        {
          msg: `Initial Url Fetch completed with URL: ${entryRequestURL}`,
          mode: 'resolveLinkingEntry',
          ...(entryMode === 'INTENT_PAY' && {
            upiRequestId: getUpiRequestId(entryRequestURL) ?? '',
          }),
          url: entryRequestURL,
          entryMode,
        },
        ['Relic'],
      );
    }
    // `resolveComplete` is left out on purpose: the entry follower hides the splash screen and
    // ends the loader only for an entry that carries it.
    return {
      requestContext,
      isFirstTimeEntry: true,
      allowUserStateCall: false,
      permissionsState: true,
    };
  },
);
