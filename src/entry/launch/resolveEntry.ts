import { createAsyncThunk } from '@reduxjs/toolkit';
import { getUpiRequestId } from '@/money/scan/upiUri';
import { nativeModule } from '@/native/nativeModule';
import type { Session } from '@/network/wire/session';
import { updateCLStore } from '@/npci/CLContextSlice';
import { fetchCLCredentials } from '@/npci/fetchCLCredentials';
import { nativeAnalyticsManager } from '@/platform/analytics/analyticsServices';
import { setUserAttributes } from '@/platform/analytics/engagement';
import { limitWait, unawaited } from '@/platform/async';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { updateSimSlotInfo } from '@/platform/device/DeviceInfoSlice';
import { FormatSimCardInfo, SimBindingUtil } from '@/platform/device/simCards';
import { errorText } from '@/platform/json';
import { androidPermissionsMapping, PermissionsUtil } from '@/platform/permissions/PermissionsUtil';
import { isDevMode } from '@/platform/settings/buildSettings';
import { dispatch } from '@/platform/storeRef';
import { isAndroid, isIOS } from '@/platform/system/platform';
import {
  launchSteps,
  setMockedUser,
  updateAppLaunchState,
  type AppEntryMeta,
} from '@/session/AuthSlice';
import { getSession, withoutTokens } from '@/session/session';
import { retrieveMockedUserState } from '@/session/sessionStorage';
import { decideEntry, getAppEntryRequestContext, getUtmData, INITIAL } from './entry';
import { reportLaunch } from './launchReports';

/**
 * Evaluates only the address that the app was started with. That is quick, and enough to begin a
 * payment or to show a loader while `resolveEntry` finds out the rest.
 */
export const resolveLinkingEntry = createAsyncThunk(
  launchSteps.linking,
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
    return {
      requestContext,
      isFirstTimeEntry: true,
      allowUserStateCall: false,
      permissionsState: true,
    };
  },
);

/**
 * Finds out how the app was entered, and what may happen next. `url` is `INITIAL` if the app was
 * started without an address. In that case, a notification or a shortcut may have started it.
 */
export const resolveEntry = createAsyncThunk(
  launchSteps.entry,
  async (url: string | null): Promise<AppEntryMeta> => {
    reportLaunch('ENTRY_RESOLVE_START', { msg: 'Entry resolution started' });
    const session = getSession();
    const isLaunch = url === INITIAL;
    // The app must open even if it can't read whether this is a mocked user.
    const mockedUser = await retrieveMockedUserState().catch(() => false);
    dispatch(setMockedUser(mockedUser));
    dispatch(updateAppLaunchState('IGNORE_DIRTY'));

    const entryUrl = isLaunch ? await readStartingUrl() : url;
    reportCampaign(entryUrl);
    const requestContext = getAppEntryRequestContext(entryUrl);
    const isUPISessionActive = session?.isUPISessionActive === true;
    const mayReadSims = isUPISessionActive && (await hasPhonePermissions());
    const { launchState, ...decision } = decideEntry({
      entry: requestContext,
      isUPISessionActive,
      isIOS,
      hasPhonePermissions: mayReadSims,
      isMockedUser: Boolean(mockedUser),
    });
    dispatch(updateAppLaunchState(launchState));
    if (isUPISessionActive) {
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
      ...decision,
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

/** The shortcuts of the app's icon. `popInitialAction` returns the one that has started the app. */
export const AppShortcuts = nativeModule('ReactAppShortcuts');

/**
 * Returns the address of the notification or shortcut that has started the app. There is none if
 * the user has tapped the app's icon.
 */
async function findStartingUrl(): Promise<{ entryUrl?: string; notificationUrl?: string }> {
  const [message, shown, shortcut] = await Promise.all([
    readLaunchSource(nativeModule('FirebaseMessaging').getInitialNotification()),
    readLaunchSource(nativeModule('LocalNotifications').getInitialNotification()),
    readLaunchSource(AppShortcuts.popInitialAction()),
  ]);
  if (message && !isDevMode) {
    nativeAnalyticsManager.trackPn(message, 'terminated');
  }
  const { url, targetUrl } = message?.data ?? shown?.data ?? {};
  const notificationUrl = url || targetUrl;
  return { notificationUrl, entryUrl: notificationUrl || shortcut?.userInfo?.url };
}

/**
 * Waits until a native module has said whether it has started the app. If the module fails or
 * doesn't answer in time, this returns `undefined`, because the app must open nevertheless.
 */
async function readLaunchSource<Source>(answer: Promise<Source>): Promise<Source | undefined> {
  try {
    return await limitWait(answer);
  } catch (error) {
    console.log('Debug: Error at Auth Slice: ', error);
    return undefined;
  }
}

function reportCampaign(entryUrl: string | null | undefined): void {
  const campaign = getUtmData(entryUrl);
  if (Object.keys(campaign).length > 0) {
    reportLaunch('CAMPAIGN_INFO', campaign, ['Vurorov', 'Relic', 'MoEngage']);
  }
}

/** Prepares the app for a user with active UPI. The entry doesn't wait for any of this. */
function prepareForPayments(session: Session, isLaunch: boolean, hasEntry: boolean): void {
  if (isLaunch) {
    setMoEngageUserAttribs(session);
    unawaited(async () => {
      dispatch(updateCLStore(await fetchCLCredentials()));
      // This has to come second. It may delete the key, which the line above would load again.
      await (await import('@/money/upiLite/deviceSync')).checkNPCIKeyUpdate();
    });
  }
  if (hasEntry) {
    // The scanner covers all pages, so it would also cover the one that opens now.
    unawaited(() => nativeModule('QRScannerModule').hideQRScanner());
  }
  unawaited(async () => (await import('@/money/history/payeeLedger')).setP2PLedgerState());
}

/** Tells the engagement service who uses this phone. */
export function setMoEngageUserAttribs(session: Session): void {
  const { accountId, firstName, lastName, mobileNumber: mobile } = session;
  const known = Object.entries({ accountId, firstName, lastName, mobile }).filter(
    ([, value]) => value,
  );
  if (known.length > 0) {
    setUserAttributes(Object.fromEntries(known));
  }
}

/** The SDK version of Android 8. Since then, reading phone numbers needs its own permission. */
const ANDROID_8 = 26;

/**
 * Whether the app may read the phone's SIM cards, to which UPI is bound. This is only possible on
 * Android.
 */
export async function hasPhonePermissions(): Promise<boolean> {
  if (!isAndroid) {
    return false;
  }
  const { READ_PHONE_STATE, READ_PHONE_NUMBERS } = androidPermissionsMapping;
  const version = await DeviceInfoManager.fetchAndroidSDKVersion().catch(() => ANDROID_8);
  const needed = version >= ANDROID_8 ? [READ_PHONE_STATE, READ_PHONE_NUMBERS] : [READ_PHONE_STATE];
  const granted = await PermissionsUtil().checkMultiplePermissionStatus(needed, 'granted');
  return granted.length === needed.length;
}

/** Stores in the state which SIM cards the phone has now. */
async function readSimCards(): Promise<void> {
  reportLaunch('SIM_FETCH_START', { msg: 'Sim Fetching started' });
  try {
    const simData = FormatSimCardInfo(await SimBindingUtil.fetchSimCards());
    dispatch(updateSimSlotInfo(simData));
    reportLaunch('SIM_FETCH_COMPLETE', {
      msg: 'Sim Fetching complete',
      simData: JSON.stringify(simData),
    });
  } catch (error) {
    reportLaunch('SIM_FETCH_COMPLETE', { msg: 'Sim Fetching error', reason: errorText(error) });
  }
}
