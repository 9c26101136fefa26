/*
 * Turns one entry into the `AppEntryMeta` that the launch goes by. It gathers the address, the
 * session and the phone's permissions, has `decideEntry` judge them together, and stores the
 * resulting launch state before any work for payments begins. That work is started without being
 * awaited, so the entry is resolved whether or not it has finished. A start has to look its
 * address up first; a later entry brings its own.
 */
import { createAsyncThunk } from '@reduxjs/toolkit';
import { nativeModule } from '@/native/nativeModule';
import { retrieveMockedUserState } from '@/network/routing/mockedUser';
import type { Session } from '@/network/wire/Session';
import { updateCLStore } from '@/npci/CLContextSlice';
import { fetchCLCredentials } from '@/npci/fetchCLCredentials';
import { unawaited } from '@/platform/async/unawaited';
import { startService } from '@/platform/services/startService';
import { dispatch } from '@/platform/store/storeRef';
import { isIOS } from '@/platform/system/platform';
import { setMockedUser, updateAppLaunchState, type AppEntryMeta } from '@/session/AuthSlice';
import { getSession } from '@/session/getSession';
import { withoutTokens } from '@/session/withoutTokens';
import { decideEntry } from './decideEntry';
import { findStartingUrl } from './findStartingUrl';
import { getAppEntryRequestContext, INITIAL } from './getAppEntryRequestContext';
import { getUtmData } from './getUtmData';
import { hasPhonePermissions } from './hasPhonePermissions';
import { readSimCards } from './readSimCards';
import { reportLaunch } from './reportLaunch';
import { setMoEngageUserAttribs } from './setMoEngageUserAttribs';

/** Finds out how the app was entered, and what may follow. `url` is `INITIAL` at a plain launch. */
export const resolveEntry = createAsyncThunk(
  'Auth/resoveEntry',
  async (url: string | null): Promise<AppEntryMeta> => {
    reportLaunch('ENTRY_RESOLVE_START', { msg: 'Entry resolution started' });
    // Read once, ahead of the awaits, so that the decision, the work for payments and the closing
    // report go by the same session.
    const session = getSession();
    const isLaunch = url === INITIAL;
    // A mark that can't be read must not keep the app from opening.
    const mockedUser = await retrieveMockedUserState().catch(() => false);
    dispatch(setMockedUser(mockedUser));
    // Holds while the address and the permissions are awaited; the decided state then takes its
    // place.
    dispatch(updateAppLaunchState('IGNORE_DIRTY'));

    const entryUrl = isLaunch ? await readStartingUrl() : url;
    reportCampaign(entryUrl);
    const requestContext = getAppEntryRequestContext(entryUrl);
    const isUPISessionActive = session?.isUPISessionActive === true;
    // Permissions are looked up only for an active UPI session. False can therefore mean no such
    // session, a refusal, or a phone that isn't Android; in each case the SIM cards stay unread.
    const mayReadSims = isUPISessionActive && (await hasPhonePermissions());
    const decision = decideEntry({
      entry: requestContext,
      isUPISessionActive,
      isIOS,
      hasPhonePermissions: mayReadSims,
      isMockedUser: Boolean(mockedUser),
    });
    dispatch(updateAppLaunchState(decision.launchState));
    if (isUPISessionActive) {
      // The flag can be true only where a session exists, which is why `session` needs no check of
      // its own here.
      prepareForPayments(session, isLaunch, requestContext !== undefined);
    }
    if (mayReadSims) {
      void readSimCards();
    }
    reportLaunch('ENTRY_RESOLVE_COMPLETE', {
      msg: 'Entry resolution completed',
      isLoggedIn: session?.isLoggedIn,
      isUPISessionActive: session?.isUPISessionActive,
      session: JSON.stringify(withoutTokens(session)),
    });
    return {
      requestContext,
      allowUserStateCall: decision.allowUserStateCall,
      permissionsState: decision.permissionsState,
      isFirstTimeEntry: isLaunch,
      resolveComplete: true,
    };
  },
);

async function readStartingUrl(): Promise<string | undefined> {
  reportLaunch('INITAIL_URL_FETCH_START', { msg: 'Initail Url Fetch started' }, ['Relic']);
  const { entryUrl, notificationUrl } = await findStartingUrl();
  reportLaunch('INITAIL_URL_FETCH_COMPLETE', {
    msg: `Initial Url Fetch completed with URL: ${entryUrl}`,
    mode: 'resolveEntry',
    notificationUrl,
    entryUrl,
  });
  return entryUrl;
}

function reportCampaign(entryUrl: string | null | undefined): void {
  // An address without campaign data gives an empty object, and then no event is sent.
  const campaign = getUtmData(entryUrl);
  if (Object.keys(campaign).length > 0) {
    reportLaunch('CAMPAIGN_INFO', campaign, ['Vurorov', 'Relic', 'MoEngage']);
  }
}

/** None of this holds the entry up. */
function prepareForPayments(session: Session, isLaunch: boolean, hasEntry: boolean): void {
  if (isLaunch) {
    setMoEngageUserAttribs(session);
    unawaited(async () => dispatch(updateCLStore(await fetchCLCredentials())));
  }
  if (hasEntry) {
    // The page that follows would open below it.
    unawaited(() => nativeModule('QRScannerModule').hideQRScanner());
  }
  startService('setP2PLedgerState');
}
