import { isMandate } from '@/money/scan/upiUri';
import type { AppEntryRequestContext } from '@/network/wire/session';
import { UPI_QR_PATTERN, ZENI_QR_PATTERN } from '@/platform/text/paymentTexts';
import type { AppLaunchState } from '@/session/AuthSlice';

/** Takes the place of the address if the app was started without one. */
export const INITIAL = 'INITIAL';

const payments = [UPI_QR_PATTERN, ZENI_QR_PATTERN];

/**
 * Tells what an address asks the app to do: to make a payment or set up a mandate ("INTENT_PAY"),
 * or to open a page ("DEEPLINK").
 */
export function getAppEntryRequestContext(
  url: string | null | undefined,
): AppEntryRequestContext | undefined {
  if (url == null || url === INITIAL) {
    return undefined;
  }
  const isIntent = isMandate(url) || payments.some((pattern) => url.includes(pattern));
  return { appEntryRequestType: isIntent ? 'INTENT_PAY' : 'DEEPLINK', entryRequestURL: url };
}

/** Whether another app has requested a single payment. The app begins it without the server. */
export function isPaymentIntent(entry: AppEntryRequestContext | undefined): boolean {
  return entry?.appEntryRequestType === 'INTENT_PAY' && !isMandate(entry.entryRequestURL);
}

/** Everything that `decideEntry` has to know about the entry, the user and the phone. */
interface EntrySituation {
  /** Undefined if the app was opened without an address. */
  entry?: AppEntryRequestContext;
  isUPISessionActive: boolean;
  isIOS: boolean;
  /**
   * Whether the app may read the phone's state and numbers on Android. Only users with active UPI
   * need these permissions.
   */
  hasPhonePermissions: boolean;
  isMockedUser: boolean;
}

interface EntryDecision {
  /** Whether the backend is asked who the user is and where the app opens. */
  allowUserStateCall: boolean;
  permissionsState: boolean;
  /** "CLEAN" means that a page that opens later must not cover what the user begins from now on. */
  launchState: AppLaunchState;
}

export function decideEntry(situation: EntrySituation): EntryDecision {
  const { entry, isUPISessionActive, isIOS, hasPhonePermissions, isMockedUser } = situation;
  const permissionsState = isMockedUser || isIOS || hasPhonePermissions;
  if (!isUPISessionActive) {
    return { allowUserStateCall: true, permissionsState, launchState: 'IGNORE_DIRTY' };
  }
  const isIntent = entry?.appEntryRequestType === 'INTENT_PAY';
  const isAllowedByEntry = isIntent
    ? isMandate(entry.entryRequestURL)
    : Boolean(entry) && permissionsState;
  return {
    allowUserStateCall: isAllowedByEntry,
    permissionsState,
    launchState: entry ? 'IGNORE_DIRTY' : 'CLEAN',
  };
}

const campaignFields = [
  'utm_source',
  'utm_medium',
  'utm_campaign',
  'utm_term',
  'utm_content',
] as const;

/** The campaign that has led the user to the app. Fields that the address lacks are left out. */
type CampaignData = Partial<Record<(typeof campaignFields)[number], string>>;

/** Reads the campaign from an address. The values are not decoded. */
export function getUtmData(url: string | null | undefined): CampaignData {
  const query = url?.split('?')[1] ?? '';
  const pairs = query.split('&').map((item) => item.split('='));
  const campaign = pairs.filter(([name, value]) => value !== undefined && isCampaignField(name));
  return Object.fromEntries(campaign.map(([name, value]) => [name, value]));
}

/** Returns the campaign of the link by which the app was installed. */
export function extractUtmDataFromBranchParams(params: Record<string, unknown>) {
  return {
    is_first_session: params['+is_first_session'],
    utm_campaign: params['~campaign'],
    utm_medium: params['~feature'],
    utm_source: params['~channel'],
  };
}

const isCampaignField = (name?: string) =>
  (campaignFields as readonly (string | undefined)[]).includes(name);
