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
import { startUpcall } from '@/platform/upcalls/makeUpcall';
import { setMockedUser, updateAppLaunchState, type AppEntryMeta } from '@/session/AuthSlice';
import { getSession, withoutTokens } from '@/session/session';
import { retrieveMockedUserState } from '@/session/sessionStorage';
import { decideEntry, getAppEntryRequestContext, getUtmData, INITIAL } from './entry';
import { reportLaunch } from './launchReports';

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
    return {
      requestContext,
      isFirstTimeEntry: true,
      allowUserStateCall: false,
      permissionsState: true,
    };
  },
);

/** Finds out how the app was entered, and what may follow. `url` is `INITIAL` at a plain launch. */
export const resolveEntry = createAsyncThunk(
  'Auth/resoveEntry',
  async (url: string | null): Promise<AppEntryMeta> => {
    reportLaunch('ENTRY_RESOLVE_START', { msg: 'Entry resolution started' });
    const session = getSession();
    const isLaunch = url === INITIAL;
    // A mark that can't be read must not keep the app from opening.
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

/** Home-screen shortcuts; `popInitialAction` tells the one that started the app. */
export const AppShortcuts = nativeModule('ReactAppShortcuts');

/** The address of the notification or shortcut that started the app; none for its icon. */
async function findStartingUrl(): Promise<{ entryUrl?: string; notificationUrl?: string }> {
  const [message, shown, shortcut] = await Promise.all([
    findOpening(nativeModule('FirebaseMessaging').getInitialNotification()),
    findOpening(nativeModule('LocalNotifications').getInitialNotification()),
    findOpening(AppShortcuts.popInitialAction()),
  ]);
  if (message && !isDevMode) {
    nativeAnalyticsManager.trackPn(message, 'terminated');
  }
  const { url, targetUrl } = message?.data ?? shown?.data ?? {};
  const notificationUrl = url || targetUrl;
  return { notificationUrl, entryUrl: notificationUrl || shortcut?.userInfo?.url };
}

/** One that fails or stays silent keeps neither the others nor the app from opening. */
async function findOpening<Opening>(answer: Promise<Opening>): Promise<Opening | undefined> {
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

/** None of this holds the entry up. */
function prepareForPayments(session: Session, isLaunch: boolean, hasEntry: boolean): void {
  if (isLaunch) {
    setMoEngageUserAttribs(session);
    unawaited(async () => {
      dispatch(updateCLStore(await fetchCLCredentials()));
      // Not before: what was dropped would have been loaded again.
      await (await import('@/money/upiLite/deviceSync')).checkNPCIKeyUpdate();
    });
  }
  if (hasEntry) {
    // The page that follows would open below it.
    unawaited(() => nativeModule('QRScannerModule').hideQRScanner());
  }
  startUpcall('setP2PLedgerState');
}

/** Tells the engagement service whose phone this is. */
export function setMoEngageUserAttribs(session: Session): void {
  const { accountId, firstName, lastName, mobileNumber: mobile } = session;
  const known = Object.entries({ accountId, firstName, lastName, mobile }).filter(
    ([, value]) => value,
  );
  if (known.length > 0) {
    setUserAttributes(Object.fromEntries(known));
  }
}

/** From this version on, numbers have a permission of their own. */
const ANDROID_8 = 26;

/** Android: whether the app may read the SIM cards, which UPI is bound to. */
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

/** Notes the SIM cards that the phone has at this launch. */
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
